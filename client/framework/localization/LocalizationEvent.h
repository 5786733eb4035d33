#pragma once

#include "platform/events/Event.h"

namespace quill::LocalizationEvent {

inline constexpr platform::Event<> LOCALE_CHANGED{"LocalizationEvent.LOCALE_CHANGED"};
/// All packaged texts are there: at the start, and after each change of the language.
inline constexpr platform::Event<> TEXT_READY{"LocalizationEvent.TEXT_READY"};

}  // namespace quill::LocalizationEvent

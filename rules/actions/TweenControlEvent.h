#pragma once

#include "platform/events/Event.h"

namespace quill::TweenControlEvent {

/// Something that decides about the tweens has changed.
inline constexpr platform::Event<> UPDATE{"TweenControlEvent.UPDATE"};

}  // namespace quill::TweenControlEvent

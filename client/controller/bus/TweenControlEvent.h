#pragma once

#include "platform/events/Event.h"

namespace client::TweenControlEvent {

/// Something that decides about the tweens has changed.
inline constexpr platform::Event<> UPDATE{"TweenControlEvent.UPDATE"};

}  // namespace client::TweenControlEvent

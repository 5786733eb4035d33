#pragma once

#include "platform/events/Event.h"

namespace quill::FriendsEvent {

/// Somebody has become a friend or is none any more, or has come or gone.
inline constexpr platform::Event<> UPDATED{"FriendsEvent.UPDATED"};

}  // namespace quill::FriendsEvent

#pragma once

#include "platform/events/Event.h"

namespace quill::UserEvent {

/// The account is to be forgotten: its credentials are wiped.
inline constexpr platform::Event<> CLEAR{"UserEvent.CLEAR"};
/// Another account is current, or none; the new credentials are already stored.
inline constexpr platform::Event<> CHANGED{"UserEvent.CHANGED"};
/// The account has an id and a fresh token.
inline constexpr platform::Event<> READY{"UserEvent.READY"};
/// The device can't keep the id of its own account, which will be gone with this run.
inline constexpr platform::Event<> NOT_KEPT{"UserEvent.NOT_KEPT"};
/// Nobody listens at present.
inline constexpr platform::Event<> CLEAR_REQUEST_CACHE{"UserEvent.CLEAR_REQUEST_CACHE"};
inline constexpr platform::Event<> CLEAR_PREVIOUS_AUTH_DATA{"UserEvent.CLEAR_PREVIOUS_AUTH_DATA"};
/// What waits to be sent belongs to the previous account.
inline constexpr platform::Event<> RESET_BACKLOG{"UserEvent.RESET_BACKLOG"};

}  // namespace quill::UserEvent

#pragma once

#include "platform/events/Event.h"

namespace client::NotificationsEvent {

/// The player may be asked to allow notifications.
inline constexpr platform::Event<> REQUEST_NOTIFICATIONS{
    "NotificationsEvent.REQUEST_NOTIFICATIONS"};
/// The servers need this device's address for notifications anew.
inline constexpr platform::Event<> UPDATE_TOKEN{"NotificationsEvent.UPDATE_TOKEN"};
/// Notifications were switched on or off, or that was loaded.
inline constexpr platform::Event<> UPDATE{"NotificationsEvent.UPDATE"};

}  // namespace client::NotificationsEvent

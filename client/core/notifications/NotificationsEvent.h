#pragma once

#include <string>

#include "platform/data/JsonFwd.h"
#include "platform/events/Event.h"

namespace quill {

struct MobileNotification {
    platform::Message payload;
    /// The player opened the application through it.
    bool isStartupNotification = false;
};
struct MatchToResume {
    std::string id;
    std::string serverName;
};
/// Another player wants to play a live match.
struct MatchChallenge {
    std::string requestFrom;  // that player's id
    std::string requestName;
    std::string gameMode;
};

namespace NotificationsEvent {

/// The player may be asked to allow notifications.
inline constexpr platform::Event<> REQUEST_NOTIFICATIONS{
    "NotificationsEvent.REQUEST_NOTIFICATIONS"};
/// The servers need this device's address for notifications anew.
inline constexpr platform::Event<> UPDATE_TOKEN{"NotificationsEvent.UPDATE_TOKEN"};
/// Notifications were switched on or off, or that was loaded.
inline constexpr platform::Event<> UPDATE{"NotificationsEvent.UPDATE"};

inline constexpr platform::Event<MobileNotification> MOBILE_NOTIFY_RECEIVED{
    "NotificationsEvent.MOBILE_NOTIFY_RECEIVED"};
// What follows from one.
inline constexpr platform::Event<MatchToResume> RESUME_MATCH{"NotificationsEvent.RESUME_MATCH"};
inline constexpr platform::Event<MatchChallenge> CHALLENGED{"NotificationsEvent.CHALLENGED"};

}  // namespace NotificationsEvent

}  // namespace quill

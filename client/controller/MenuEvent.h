#pragma once

#include <string>

#include "platform/events/Event.h"

namespace quill {

namespace MenuEvent {
inline constexpr platform::Event<> BACK{"MenuEvent.BACK"};
inline constexpr platform::Event<> EXIT_APP{"MenuEvent.EXIT_APP"};
inline constexpr platform::Event<> TOGGLE_NOTIFICATIONS{"MenuEvent.TOGGLE_NOTIFICATIONS"};
inline constexpr platform::Event<> SURRENDER_CONFIRMED{"MenuEvent.SURRENDER_CONFIRMED"};
inline constexpr platform::Event<> DISABLE_FULL_SCREEN{"MenuEvent.DISABLE_FULL_SCREEN"};
/// Something can't go on: the session starts anew from the logged-out screen.
inline constexpr platform::Event<> CRITICAL_FAILURE_REBOOT{"MenuEvent.CRITICAL_FAILURE_REBOOT"};
}  // namespace MenuEvent

struct ExternalURL {
    std::string url;
};

namespace ExternalURLEvent {
inline constexpr platform::Event<ExternalURL> OPEN{"ExternalURLEvent.OPEN"};
}  // namespace ExternalURLEvent

}  // namespace quill

#pragma once

#include <string>

#include "base/BusListener.h"

namespace quill {

/// What the desktop store answers; one of the two is empty.
struct SteamTicket {
    std::string authTicket;
    std::string error;
};

namespace SteamEvent {
/// Asks the desktop store for a login ticket.
inline constexpr Event<> CONNECT{"steamConnect"};
inline constexpr Event<SteamTicket> CONNECT_RESULT{"steamConnectResult"};
/// An account was linked, or no longer is.
inline constexpr Event<> UPDATE{"steamUpdate"};
}  // namespace SteamEvent

/// The desktop store, which this build doesn't have.
class DesktopStore : public BusListener {
public:
    void postConstruct() { listen(SteamEvent::CONNECT, &DesktopStore::onConnect); }

private:
    void onConnect() { send(SteamEvent::CONNECT_RESULT, {.error = "not supported"}); }
};

}  // namespace quill

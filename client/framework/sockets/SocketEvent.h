#pragma once

#include <string>

#include "platform/events/Event.h"

namespace quill {

struct ServerNeedsAuth {
    std::string serverName;
};

/// What the socket layer tells the bus, and is told there.
namespace SocketEvent {
/// Somebody needs the servers from now on, or no more.
inline constexpr platform::Event<> NEED_CHANGED{"updateSockets"};
/// A server has refused the login token.
inline constexpr platform::Event<ServerNeedsAuth> NEED_AUTH{"PersistentRemoteEvent.NEED_AUTH"};
/// The account could not be logged in again.
inline constexpr platform::Event<> AUTH_FAIL{"PersistentRemoteEvent.AUTH_FAIL"};
/// The player has logged out or is turned away: what they waited for ends without a word.
inline constexpr platform::Event<> GIVE_UP{"SocketEvent.GIVE_UP"};
inline constexpr platform::Event<> RECONNECTED{"PersistentRemovetEvent.RECONNECTED"};
inline constexpr platform::Event<> DATA_TIMEOUT_ONE_TRY{"SocketEvent.DATA_TIMEOUT_ONE_TRY"};
/// Data that a screen needs will not come.
inline constexpr platform::Event<> DATA_FAILURE{"SocketEvent.DATA_FAILURE"};
}  // namespace SocketEvent

}  // namespace quill

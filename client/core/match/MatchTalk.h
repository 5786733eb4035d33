#pragma once

#include <string>

#include "client/controller/BusDispatcher.h"
#include "platform/data/Json.h"

namespace quill {

class CurrentPlayer;
class GameServer;
class InRealtimeMatchStrategy;
class MatchModel;
class SocketService;

/// The base of whoever talks with the server about the match on screen.
class MatchTalk : public BusDispatcher {
protected:
    /// Whether the message is about the match on screen, and that one is live.
    bool isForMatch(const json::object& message) const;
    /// To the server on which the match runs.
    void tell(const std::string& route, json::object message = {});
    void tell(const std::string& route, const platform::Message& message);
    bool isOwnTurn() const;

    Inject<CurrentPlayer> player_;
    Inject<GameServer> server_;
    Inject<InRealtimeMatchStrategy> live_;
    Inject<MatchModel> match_;
    Inject<SocketService> socket_;
};

}  // namespace quill

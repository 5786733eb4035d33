#pragma once

#include <string>

#include "client/controller/BusDispatcher.h"
#include "wire/messages/Match.h"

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
    bool isForMatch(const auto& message) const { return isLiveOn(message.matchId); }
    /// To the server on which the match runs.
    template <class Message>
    void tell(Message message) {
        tell(Message::ROUTE, std::make_shared<json::object>(wire::write(std::move(message))));
    }
    /// For one that may still change until it is really sent.
    void tell(const char* route, const platform::Message& message);
    bool isOwnTurn() const;

    bool isLiveOn(const std::string& matchId) const;

    Inject<CurrentPlayer> player_;
    Inject<GameServer> server_;
    Inject<InRealtimeMatchStrategy> live_;
    Inject<MatchModel> match_;
    Inject<SocketService> socket_;
};

}  // namespace quill

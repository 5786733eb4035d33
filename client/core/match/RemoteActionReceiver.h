#pragma once

#include <set>
#include <string>

#include "client/core/match/MatchTalk.h"

namespace quill {

class DecryptCommunication;
class RealtimeTurnTimer;
class RemoteActionDisplay;
class TurnBegin;

/// Hears what the other player does, in its order, and asks for what is missing. It also tells the
/// server that this client shows the match.
class RemoteActionReceiver : public MatchTalk {
public:
    void postConstruct();

private:
    void onAction(const platform::Message& message);
    void onGameBegin(const wire::GameBegin& begin);
    void onTimers(const wire::SyncTimers& timers);
    void onReload(const wire::ForceReload& message);
    void onResyncComplete();
    void announce();

    void beginFirstTurn();
    void take(const wire::Deed& deed, const json::object& action);
    void onGap(const wire::Deed& deed, std::int32_t expected);
    void requestBacklog(const std::string& fromUser, std::int32_t fromOrdinal);

    Inject<DecryptCommunication> cipher_;
    Inject<RealtimeTurnTimer> timer_;
    Inject<RemoteActionDisplay> display_;
    Inject<TurnBegin> turns_;
    /// Requests whose answers came out of order again.
    std::set<std::string> failedRequests_;
};

}  // namespace quill

#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "rules/state/match/MatchDataSet.h"
#include "wire/messages/Match.h"
#include "wire/messages/Matchmaking.h"

namespace quill {

class AppPauseState;
class CMSSwitcher;
class DecryptCommunication;
class GenericIdService;
class RealtimeTurnTimer;
class SocketService;

/// Asks a server for whole matches, and has the content ready with which they are played.
class LoadMatch : public BusListener {
public:
    void postConstruct();
    /// An empty set when one of them can't be had.
    Chain<MatchDataSet> load(std::string matchId, std::string serverName);

private:
    struct Request {
        std::string matchId;
        std::string serverName;
        std::function<void(MatchDataSet set)> loaded;
    };
    using RequestPtr = std::shared_ptr<Request>;

    void ask(const Request& request);
    void askAgain(const wire::UpdateStatus& status);
    void onReply(const wire::MatchLoaded& message);
    void take(const wire::MatchLoaded& message);
    void finish(const RequestPtr& request, MatchDataSet set);
    MatchDataSet parse(const wire::MatchLoaded& reply) const;

    Inject<AppPauseState> pauseState_;
    Inject<CMSSwitcher> content_;
    Inject<DecryptCommunication> cipher_;
    Inject<GenericIdService> ids_;
    Inject<RealtimeTurnTimer> timer_;
    Inject<SocketService> socket_;
    std::vector<RequestPtr> requests_;
};

}  // namespace quill

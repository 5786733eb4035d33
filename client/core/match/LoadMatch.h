#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "platform/data/JsonFwd.h"
#include "rules/state/match/MatchDataSet.h"

namespace quill {

class AppPauseState;
class DecryptCommunication;
class GenericIdService;
class RealtimeTurnTimer;
class SocketService;

/// Asks a server for whole matches.
class LoadMatch : public BusListener {
public:
    void postConstruct();
    /// The set has no match id when the server gave none in time.
    Chain<MatchDataSet> load(std::string matchId, std::string serverName);

private:
    struct Request {
        std::string matchId;
        std::string serverName;
        MatchDataSet set;
        Done loaded;
    };
    using RequestPtr = std::shared_ptr<Request>;

    void ask(const Request& request);
    void askAgain(const platform::Message& status);
    void onReply(const platform::Message& message);
    void take(const platform::Message& message);
    void finish(const RequestPtr& request, const MatchDataSet& set);
    MatchDataSet parse(const json::object& reply) const;

    Inject<AppPauseState> pauseState_;
    Inject<DecryptCommunication> cipher_;
    Inject<GenericIdService> ids_;
    Inject<RealtimeTurnTimer> timer_;
    Inject<SocketService> socket_;
    std::vector<RequestPtr> requests_;
};

}  // namespace quill

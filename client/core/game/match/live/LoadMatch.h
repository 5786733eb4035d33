/*
 * Declares the loader that fetches a match and hands it over as a MatchDataSet. Each Request pairs
 * a match id with its callback, and requests_ can hold several at a time. A callback has to test
 * the set's matchId before it uses the match.
 */
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "controller/bus/BusListener.h"
#include "platform/data/JsonFwd.h"

namespace client {

class AppPauseState;
class DecryptCommunication;
class GenericIdService;
class RealtimeTurnTimer;
class SocketService;
// An incomplete type will do here, though parse returns it by value; defining or calling parse
// needs the full header.
struct MatchDataSet;

/// Asks a server for whole matches.
class LoadMatch : public BusListener {
public:
    /// Hears once; without a match id when the server gave none in time.
    using Loaded = std::function<void(const MatchDataSet& set)>;

    void postConstruct();
    void load(const std::string& matchId, const std::string& serverName, Loaded loaded);

private:
    struct Request {
        std::string matchId;
        Loaded loaded;
    };
    using RequestPtr = std::shared_ptr<Request>;

    void onReply(const platform::Message& message);
    void take(const platform::Message& message);
    void finish(const RequestPtr& request, const MatchDataSet& set);
    MatchDataSet parse(const json::object& reply) const;

    Inject<AppPauseState> pauseState_;
    Inject<DecryptCommunication> cipher_;
    Inject<GenericIdService> ids_;
    Inject<RealtimeTurnTimer> timer_;
    Inject<SocketService> socket_;
    // Shared pointers let a request live on after it leaves the list, as long as something else
    // still holds it.
    std::vector<RequestPtr> requests_;
};

}  // namespace client

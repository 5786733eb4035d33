#pragma once

#include <functional>
#include <list>
#include <memory>

#include "base/Inject.h"
#include "platform/data/JsonFwd.h"
#include "platform/events/Lifetime.h"

namespace platform {
class Tweener;
}

namespace quill {

class AppPauseState;
class RemoteGetter;
class RemoteGetterProvider;
class RemoteMessagesDispatcher;
struct RemoteRequest;
struct RemoteResponse;

/// Sends named requests to the game's HTTP API, tries again after failures, and tells the bus of
/// those that failed for good.
class RemoteRequestService {
public:
    RemoteRequestService();
    ~RemoteRequestService();

    /// Calls back with the reply's data when there is a good reply, and never otherwise.
    void get(const std::shared_ptr<RemoteRequest>& request,
             std::function<void(const json::value& data)> callback);
    void request(const std::shared_ptr<RemoteRequest>& request);
    /// Nobody waits for it any more: it isn't sent again, and its failure is no news. What the
    /// server has done by then is true all the same, so a good reply still comes.
    void giveUp(RemoteRequest& request) const;
    bool isWaiting() const { return !loading_.empty(); }

private:
    using Request = std::shared_ptr<RemoteRequest>;

    void send(const Request& request);
    void receive(const Request& request, RemoteResponse response);
    void handle(const Request& request, const RemoteResponse& response);
    void fail(const Request& request, const RemoteResponse& response);

    Inject<RemoteGetterProvider> getters_;
    Inject<RemoteMessagesDispatcher> messages_;
    Inject<AppPauseState> pauseState_;
    Inject<platform::Tweener> tweener_;
    std::list<std::unique_ptr<RemoteGetter>> loading_;
    platform::Lifetime life_;
};

}  // namespace quill

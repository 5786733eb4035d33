#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/BusListener.h"
#include "client/framework/sockets/SocketService.h"

namespace quill {

class Injector;
class SocketMetaGameRequest;

struct SocketRequestOptions {
    double timeout = 5;  // seconds that each try waits
    std::string serverName = ServerName::META_GAME_SERVER;
    /// The first failure is the last one, without a dialog.
    bool noRetry = false;
    /// The player isn't told of a failure.
    bool background = false;
};

/// Requests over a socket: sent, tried again, and answered once. The servers' answers carry no
/// number, so whoever asks listens for the answer, judges it and reports it here; that resolves
/// every request of the route that waits.
class SocketMetaGameRequestManager : public BusListener {
public:
    SocketMetaGameRequestManager();
    ~SocketMetaGameRequestManager() override;

    /// The callback hears once whether the request succeeded.
    void request(const std::string& route, platform::Message data,
                 std::function<void(bool success)> callback = {},
                 SocketRequestOptions options = {});
    void onSuccess(std::string_view route);
    /// The request is tried again, unless it may not or was tried too often.
    void failure(std::string_view route);

    template <class Owner, class Class>
    void addListener(std::string_view route, const platform::Lifetime& life, Owner* owner,
                     void (Class::*method)(const platform::Message&)) {
        socket_->addListener(route, life, owner, method);
    }
    template <class Owner, class Class>
    void removeListener(std::string_view route, Owner* owner,
                        void (Class::*method)(const platform::Message&)) {
        socket_->removeEventListener(route, owner, method);
    }
    /// Drops what of the route still waits to be sent to "meta".
    void removeBacklog(std::string_view route);

private:
    using Requests = std::vector<std::shared_ptr<SocketMetaGameRequest>>;
    Requests pending(std::string_view route) const;
    std::shared_ptr<SocketMetaGameRequest> take(std::string_view route,
                                                const SocketMetaGameRequest* request);

    Inject<Injector> injector_;
    Inject<SocketService> socket_;
    std::map<std::string, Requests, std::less<>> pending_;
};

}  // namespace quill

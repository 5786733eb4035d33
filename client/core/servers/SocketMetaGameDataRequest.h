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

class DialogPopupController;
class StateController;
class User;

struct DataLoadOptions {
    /// The player isn't told of a failure, unless somebody else waits for the data in the
    /// foreground.
    bool background = false;
    double timeout = 5;  // seconds that each try waits
    platform::Message data;
};

/// Loads data from the "meta" server, once for all who ask meanwhile. Whoever loads listens for the
/// answer and reports it here. When the data don't come, the change to the screen that needs them
/// is cancelled.
class SocketMetaGameDataRequest : public BusListener {
public:
    SocketMetaGameDataRequest();
    ~SocketMetaGameDataRequest() override;
    void postConstruct();

    void load(const std::string& route, std::function<void(bool success)> callback = {},
              DataLoadOptions options = {});
    void loadComplete(std::string_view route);

    /// As SocketService::addListener().
    template <class... Listener>
    void addListener(Listener&&... listener) {
        socket_->addListener(std::forward<Listener>(listener)...);
    }

private:
    enum class Failure { TIMEOUT, AUTHENTICATION, CANCEL };
    struct Load;

    void onTimeout(const std::string& route);
    void onAuthFail();
    void cancelAll();
    void failAll(Failure kind);
    void fail(const std::string& route, Failure kind);
    void failForGood(const std::string& route, Failure kind);
    void finish(std::string_view route, bool success);

    Inject<SocketService> socket_;
    Inject<StateController> states_;
    Inject<DialogPopupController> dialogs_;
    Inject<User> user_;
    std::map<std::string, std::shared_ptr<Load>, std::less<>> loads_;
};

}  // namespace quill

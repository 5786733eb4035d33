#pragma once

#include <functional>
#include <optional>
#include <string>

#include "base/BusListener.h"
#include "base/Received.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "client/core/servers/SocketTries.h"
#include "platform/data/JsonFwd.h"

namespace quill {

class DialogPopupController;
class SocketService;

/// One request over a socket, from its first sending to its one answer.
class SocketMetaGameRequest : public BusListener {
public:
    void request(const std::string& route, platform::Message data,
                 std::function<void(bool success)> callback, SocketRequestOptions options);
    // Both do nothing once the request is complete.
    void success();
    void failure();
    /// Ends it without a word to anybody, since the client ends.
    void drop();
    /// Whether the message answers another request, as far as it says which.
    bool isOthers(const Received& answer) const;

private:
    void onTimeout() { endTry(true); }
    void giveUp() { complete(false); }
    void onDiskFull(const platform::Message& message);
    /// Tries again, unless that was the last time.
    void endTry(bool timedOut);
    void complete(bool success);

    Inject<SocketService> socket_;
    Inject<DialogPopupController> dialogs_;
    std::optional<SocketTries> tries_;
    std::function<void(bool)> callback_;
    SocketRequestOptions options_;
    bool loading_ = false;
};

}  // namespace quill

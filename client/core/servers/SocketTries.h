#pragma once

#include <functional>
#include <string>

#include "platform/data/JsonFwd.h"
#include "platform/events/Lifetime.h"

namespace platform {
class Tweener;
}

namespace quill {

class SocketService;

struct SocketQuestion {
    std::string serverName;
    std::string route;
    platform::Message data;
    double timeout;       // seconds that each try waits for an answer
    std::string id = {};  // of the same question, asked before; empty: a new one
};

/// Sends a message to a server and, when no answer comes, three times more. All of them carry the
/// same "requestId", by which the server tells a repeat from a second request.
class SocketTries {
public:
    SocketTries(SocketService& socket, platform::Tweener& tweener, SocketQuestion question,
                std::function<void()> onTimeout);

    void send();
    /// False after the last try.
    bool sendAgain();
    void stop();
    const std::string& id() const { return id_; }

private:
    SocketService& socket_;
    platform::Tweener& tweener_;
    SocketQuestion question_;
    std::function<void()> onTimeout_;
    std::string id_;
    int repeats_ = 0;
    platform::Lifetime waiting_;
};

}  // namespace quill

#include "client/core/servers/SocketTries.h"

#include <utility>

#include "client/framework/sockets/SocketService.h"
#include "platform/data/Json.h"
#include "platform/data/Random.h"
#include "platform/tween/Tweener.h"

namespace quill {

namespace {
constexpr int MOST_REPEATS = 3;
}

SocketTries::SocketTries(SocketService& socket, platform::Tweener& tweener, SocketQuestion question,
                         std::function<void()> onTimeout)
    : socket_(socket),
      tweener_(tweener),
      question_(std::move(question)),
      onTimeout_(std::move(onTimeout)),
      // Not even another run of this client may come upon it again.
      id_(question_.id.empty() ? platform::secretText(16) : question_.id) {
    if (!question_.data) question_.data = std::make_shared<json::object>();
    (*question_.data)["requestId"] = id_;
}

void SocketTries::send() {
    waiting_.renew();
    tweener_.after(question_.timeout, waiting_, onTimeout_);
    socket_.send(question_.serverName, question_.route, question_.data);
}

bool SocketTries::sendAgain() {
    stop();
    if (++repeats_ > MOST_REPEATS) return false;
    send();
    return true;
}

void SocketTries::stop() {
    waiting_.renew();
    // What still waits to be sent must not go out together with the next try, and nobody shall pay
    // later for what they have given up.
    socket_.removeBacklog(question_.serverName, question_.route);
}

}  // namespace quill

/*
 * Runs libcurl's transfers on the event loop without blocking it. libcurl names the sockets and
 * the time it waits for through watchSocket() and setTimer(); when one of them is due, the loop
 * calls act(), which lets libcurl work and hands finished transfers to CurlCall::finish(). A new
 * request is set going by the same act(). All of this shares one multi handle and belongs on the
 * loop's thread.
 */
#include "platform/net/CurlClient.h"

#include <sys/epoll.h>

#include <algorithm>
#include <array>
#include <chrono>
#include <utility>

#include "platform/net/CurlCall.h"
#include "platform/net/NetworkLoop.h"

namespace platform {

using boost::asio::posix::stream_descriptor;
using boost::system::error_code;

CurlClient::CurlClient(std::shared_ptr<NetworkLoop> loop)
    : loop_(std::move(loop)),
      requests_(curl_multi_init(), &curl_multi_cleanup),
      sockets_(loop_->io, epoll_create1(EPOLL_CLOEXEC)),
      timer_(loop_->io) {
    curl_multi_setopt(requests_.get(), CURLMOPT_SOCKETFUNCTION, &watchSocket);
    curl_multi_setopt(requests_.get(), CURLMOPT_SOCKETDATA, this);
    curl_multi_setopt(requests_.get(), CURLMOPT_TIMERFUNCTION, &setTimer);
    curl_multi_setopt(requests_.get(), CURLMOPT_TIMERDATA, this);
    awaitSockets();
}

CurlClient::~CurlClient() {
    // Requests may keep the multi handle alive after this object, and libcurl would then call back
    // with a dangling pointer.
    curl_multi_setopt(requests_.get(), CURLMOPT_SOCKETFUNCTION, nullptr);
    curl_multi_setopt(requests_.get(), CURLMOPT_TIMERFUNCTION, nullptr);
}

std::unique_ptr<HttpCall> CurlClient::request(HttpRequest request, HttpCallback callback,
                                              HttpProgress progress) {
    auto call = std::make_unique<CurlCall>(loop_, requests_, std::move(request),
                                           std::move(callback), std::move(progress));
    // Sets the request off now, not only at the next poll().
    act(CURL_SOCKET_TIMEOUT, 0);
    return call;
}

int CurlClient::watchSocket(CURL*, curl_socket_t socket, int events, void* client, void*) {
    const int set = static_cast<CurlClient*>(client)->sockets_.native_handle();
    epoll_event wanted{.events = 0, .data = {.fd = socket}};
    if (events == CURL_POLL_REMOVE) {
        epoll_ctl(set, EPOLL_CTL_DEL, socket, nullptr);
        return 0;
    }
    if (events & CURL_POLL_IN) wanted.events |= EPOLLIN;
    if (events & CURL_POLL_OUT) wanted.events |= EPOLLOUT;
    // libcurl also reports sockets that are in the set already, so changing is tried first; it
    // fails for a new one, which is then added. CURL_POLL_INOUT has the bits of both IN and OUT
    // and ends as EPOLLIN | EPOLLOUT.
    if (epoll_ctl(set, EPOLL_CTL_MOD, socket, &wanted) != 0) {
        epoll_ctl(set, EPOLL_CTL_ADD, socket, &wanted);
    }
    return 0;
}

int CurlClient::setTimer(CURLM*, long milliseconds, void* object) {
    auto& client = *static_cast<CurlClient*>(object);
    client.timer_.cancel();
    // -1 means that libcurl needs no timer any more. 0 still goes through the timer, since libcurl
    // must not be entered again from its own callback.
    if (milliseconds < 0) return 0;
    client.timer_.expires_after(std::chrono::milliseconds(milliseconds));
    client.timer_.async_wait(client.life_.guard([&client](const error_code& error) {
        if (!error) client.act(CURL_SOCKET_TIMEOUT, 0);
    }));
    return 0;
}

void CurlClient::awaitSockets() {
    sockets_.async_wait(stream_descriptor::wait_read, life_.guard([this](const error_code& error) {
        if (error) return;
        std::array<epoll_event, 64> ready;
        // The timeout of 0 only collects what is ready by now. Sockets beyond the 64 stay ready
        // and come after the next wait; a failure gives -1 and skips the loop.
        const int count = epoll_wait(sockets_.native_handle(), ready.data(), ready.size(), 0);
        for (int i = 0; i < count; ++i) {
            const bool hasBytes = ready[i].events & EPOLLIN;
            const bool hasRoom = ready[i].events & EPOLLOUT;
            const bool isBroken = ready[i].events & (EPOLLERR | EPOLLHUP);
            act(ready[i].data.fd, (hasBytes ? CURL_CSELECT_IN : 0) |
                                      (hasRoom ? CURL_CSELECT_OUT : 0) |
                                      (isBroken ? CURL_CSELECT_ERR : 0));
        }
        awaitSockets();
    }));
}

void CurlClient::act(curl_socket_t socket, int events) {
    int running = 0;
    curl_multi_socket_action(requests_.get(), socket, events, &running);
    int left = 0;
    // One action may finish several transfers or none, so the queue is read until it is empty. A
    // message is no longer valid once its handle is removed, so nothing reads it after finish().
    while (const CURLMsg* message = curl_multi_info_read(requests_.get(), &left)) {
        if (message->msg == CURLMSG_DONE) {
            CurlCall::finish(message->easy_handle, message->data.result);
        }
    }
}

}  // namespace platform

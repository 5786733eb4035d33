#pragma once

#include <curl/curl.h>

#include <boost/asio/posix/stream_descriptor.hpp>
#include <boost/asio/steady_timer.hpp>
#include <memory>

#include "platform/events/Lifetime.h"
#include "platform/net/Http.h"

namespace platform {

struct NetworkLoop;

/// The HTTP client: libcurl's requests, driven by the event loop.
class CurlClient {
public:
    explicit CurlClient(std::shared_ptr<NetworkLoop> loop);
    ~CurlClient();
    CurlClient(const CurlClient&) = delete;
    CurlClient& operator=(const CurlClient&) = delete;

    std::unique_ptr<HttpCall> request(HttpRequest request, HttpCallback callback,
                                      HttpProgress progress);

private:
    static int watchSocket(CURL*, curl_socket_t socket, int events, void* client, void*);
    static int setTimer(CURLM*, long milliseconds, void* client);
    void awaitSockets();
    void act(curl_socket_t socket, int events);

    std::shared_ptr<NetworkLoop> loop_;
    // Shared with the requests, which may outlive the client.
    std::shared_ptr<CURLM> requests_;
    // libcurl's sockets lie in a set of their own, which the event loop watches as one.
    boost::asio::posix::stream_descriptor sockets_;
    boost::asio::steady_timer timer_;
    Lifetime life_;
};

}  // namespace platform

#include <boost/asio/post.hpp>
#include <boost/asio/steady_timer.hpp>
#include <chrono>
#include <utility>

#include "platform/net/CurlCall.h"
#include "platform/net/HttpServer.h"
#include "platform/net/Network.h"
#include "platform/net/NetworkLoop.h"
#include "platform/net/TcpConnection.h"
#include "platform/net/TcpPort.h"

namespace platform {

namespace {

// One call of poll() ends after this time even when more keeps coming, so that its caller gets to
// do its other work.
constexpr std::chrono::milliseconds LONGEST_WORK{10};

void endLateRegularly(std::shared_ptr<boost::asio::steady_timer> timer,
                      std::weak_ptr<HttpServer> server) {
    timer->expires_after(HttpServer::CHECK_INTERVAL);
    timer->async_wait([timer, server](const boost::system::error_code&) {
        const auto open = server.lock();
        if (!open) return;
        open->endLate();
        endLateRegularly(timer, server);
    });
}

class RealNetwork : public Network {
public:
    // What waits in the loop still holds parts of it, but is never called again.
    ~RealNetwork() override { loop_->io.stop(); }

    std::unique_ptr<Connection> connect(const std::string& host, std::uint16_t port,
                                        ConnectionListener listener) override {
        return std::make_unique<TcpConnection>(loop_, host, port, std::move(listener));
    }

    std::unique_ptr<HttpCall> request(HttpRequest request, HttpCallback callback,
                                      HttpProgress progress) override {
        auto call = std::make_unique<CurlCall>(loop_, requests_, std::move(request),
                                               std::move(callback), std::move(progress));
        // Sets the request off now, not only at the next poll().
        workOnRequests();
        return call;
    }

    Result<std::unique_ptr<Listening>> listen(const std::string& address, std::uint16_t port,
                                              TcpPort::Accepted accepted) override {
        return TcpPort::open(loop_, address, port, std::move(accepted));
    }

    Result<std::unique_ptr<Listening>> serveHttp(const std::string& address, std::uint16_t port,
                                                 HttpHandler handler, HttpLimits limits) override {
        const auto server = std::make_shared<HttpServer>(std::move(handler), limits);
        endLateRegularly(std::make_shared<boost::asio::steady_timer>(loop_->io), server);
        return listen(address, port, [server](std::unique_ptr<Connection> connection) {
            server->accept(std::move(connection));
        });
    }

    void poll(std::chrono::milliseconds longest) override {
        // A notice may destroy the network.
        const auto loop = loop_;
        if (loop->io.poll_one() == 0 && loop->io.run_one_for(longest) == 0) return;
        const auto end = std::chrono::steady_clock::now() + LONGEST_WORK;
        while (loop->io.poll_one() > 0 && std::chrono::steady_clock::now() < end) {
        }
    }

    void post(std::function<void()> function) override {
        boost::asio::post(loop_->io, std::move(function));
    }

private:
    void workOnRequests() {
        int running = 0;
        curl_multi_perform(requests_.get(), &running);
        int left = 0;
        while (const CURLMsg* message = curl_multi_info_read(requests_.get(), &left)) {
            if (message->msg == CURLMSG_DONE) {
                CurlCall::finish(message->easy_handle, message->data.result);
            }
        }
        if (running == 0) return;
        // Long replies come as fast as they can be read.
        int ready = 0;
        curl_multi_poll(requests_.get(), nullptr, 0, 0, &ready);
        nextWork_.expires_after(std::chrono::milliseconds(ready > 0 ? 0 : 2));
        nextWork_.async_wait(life_.guard([this](const boost::system::error_code& error) {
            if (!error) workOnRequests();
        }));
    }

    std::shared_ptr<NetworkLoop> loop_ = std::make_shared<NetworkLoop>();
    // Shared with the requests, which may outlive the network.
    std::shared_ptr<CURLM> requests_{curl_multi_init(), &curl_multi_cleanup};
    boost::asio::steady_timer nextWork_{loop_->io};
    Lifetime life_;
};

}  // namespace

std::unique_ptr<Network> makeNetwork() { return std::make_unique<RealNetwork>(); }

}  // namespace platform

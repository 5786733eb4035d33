#pragma once

#include <memory>

#include "platform/net/Network.h"

namespace platform {

/// A network inside the process: clients and servers of one test meet on its ports. It behaves like
/// the real one, down to bytes that arrive in pieces, and can be made to fail.
class MemoryNetwork : public Network {
public:
    MemoryNetwork();
    ~MemoryNetwork() override;

    std::unique_ptr<Connection> connect(const std::string& host, std::uint16_t port,
                                        ConnectionListener listener) override;
    std::unique_ptr<HttpCall> request(HttpRequest request, HttpCallback callback,
                                      HttpProgress progress = {}) override;
    Result<std::unique_ptr<Listening>> listen(
        const std::string& address, std::uint16_t port,
        std::function<void(std::unique_ptr<Connection>)> accepted) override;
    Result<std::unique_ptr<Listening>> serveHttp(const std::string& address, std::uint16_t port,
                                                 HttpHandler handler,
                                                 HttpLimits limits = {}) override;
    /// Delivers all that is on its way, also what the deliveries set off.
    void poll(std::chrono::milliseconds longest = {}) override;
    void post(std::function<void()> function) override;

    /// Bytes arrive in pieces of at most this size; 0 leaves them whole.
    void splitInto(std::size_t bytes);
    /// Without a network nothing arrives and every new connection and request fails.
    void plugIn(bool pluggedIn);
    /// Ends every open connection with an error on both sides.
    void cutAll();

private:
    struct State;
    std::shared_ptr<State> state_;
};

}  // namespace platform

/*
 * Turns a host name into endpoints without holding up the event loop. Numeric addresses and
 * "localhost" are answered directly, other names by askSystem() on a detached thread. Each way
 * ends in the same answer, which posts the callback to the loop, so it never runs inside lookUp().
 */
#include "platform/net/NameLookup.h"

#include <netdb.h>

#include <boost/asio/post.hpp>
#include <cstring>
#include <system_error>
#include <thread>

#include "platform/net/NetworkLoop.h"

namespace platform {

namespace asio = boost::asio;
using asio::ip::tcp;

namespace {

Result<Endpoints> askSystem(const std::string& host, std::uint16_t port) {
    // Without the socket type, the system may list an address once for each type.
    const addrinfo hints{.ai_family = AF_UNSPEC, .ai_socktype = SOCK_STREAM};
    addrinfo* found = nullptr;
    const int error = getaddrinfo(host.c_str(), std::to_string(port).c_str(), &hints, &found);
    if (error != 0) return Error{"Unknown host " + host + ": " + gai_strerror(error), error};
    Endpoints endpoints;
    for (const addrinfo* entry = found; entry; entry = entry->ai_next) {
        tcp::endpoint& endpoint = endpoints.emplace_back();
        endpoint.resize(entry->ai_addrlen);
        std::memcpy(endpoint.data(), entry->ai_addr, entry->ai_addrlen);
    }
    freeaddrinfo(found);
    return endpoints;
}

}  // namespace

void lookUp(NetworkLoop& loop, const std::string& host, std::uint16_t port,
            std::function<void(const Result<Endpoints>&)> callback) {
    const auto answer = [door = loop.door, callback](const Result<Endpoints>& result) {
        // The loop's destructor clears io under this mutex, so the loop can't vanish between the
        // check and the post. Once it is gone, the result is dropped.
        const std::lock_guard lock(door->mutex);
        if (door->io) asio::post(*door->io, [callback, result] { callback(result); });
    };
    boost::system::error_code error;
    const auto address = asio::ip::make_address(host, error);
    if (!error) return answer(Endpoints{{address, port}});
    if (host == "localhost") {
        return answer(Endpoints{{asio::ip::address_v4::loopback(), port},
                                {asio::ip::address_v6::loopback(), port}});
    }
    try {
        // Copies everything it uses, since the thread may outlive both the caller's arguments and
        // the loop.
        std::thread([=] { answer(askSystem(host, port)); }).detach();
    } catch (const std::system_error& failure) {
        answer(Error{failure.what(), failure.code().value()});
    }
}

}  // namespace platform

/*
 * Turns a failed Result into an exception that names the user, the port, the address and the
 * network's own reason, and hands over the port otherwise.
 */
#include "server/machine/OpenPort.h"

#include <fmt/format.h>

#include <stdexcept>

#include "platform/net/Network.h"

namespace server {

std::unique_ptr<platform::Listening> openPort(
    platform::Result<std::unique_ptr<platform::Listening>> opened, std::string_view user,
    std::string_view address, std::uint16_t port) {
    if (opened) return std::move(*opened);
    throw std::runtime_error(
        fmt::format("{} can't use port {} of {}: {}", user, port, address, opened.error().text));
}

}  // namespace server

#pragma once

#include <cstdint>
#include <memory>
#include <string_view>

#include "platform/data/Result.h"

namespace platform {
class Listening;
}

namespace server {

/// The port that the network has opened for `user`; a std::runtime_error tells why it hasn't.
std::unique_ptr<platform::Listening> openPort(
    platform::Result<std::unique_ptr<platform::Listening>> opened, std::string_view user,
    std::string_view address, std::uint16_t port);

}  // namespace server

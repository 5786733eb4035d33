#pragma once

#include <string>

namespace client {

/// One match as the servers list it.
struct Match {
    std::string serverId;  // the socket server on which it runs
};

}  // namespace client

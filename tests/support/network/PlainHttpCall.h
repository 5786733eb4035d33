#pragma once

#include <memory>

#include "platform/net/Http.h"

namespace platform {

class Network;

/// Asks over a connection of the network itself, without TLS and redirects: what a network inside
/// the process needs.
std::unique_ptr<HttpCall> makePlainHttpCall(Network& network, HttpRequest request,
                                            HttpCallback callback, HttpProgress progress);

}  // namespace platform

#pragma once

#include <string>

#include "framework/injector/Inject.h"

namespace client {

class GenericIdService;

/// The random name of this run of the client, by which the servers tell its connections.
class SocketClientProcessId {
public:
    void postConstruct();
    const std::string& id() const { return id_; }

private:
    Inject<GenericIdService> ids_;
    std::string id_;
};

}  // namespace client

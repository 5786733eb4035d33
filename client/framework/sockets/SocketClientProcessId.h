#pragma once

#include <string>

namespace quill {

/// The random name of this run of the client, by which the servers tell its connections.
class SocketClientProcessId {
public:
    SocketClientProcessId();
    const std::string& id() const { return id_; }

private:
    std::string id_;
};

}  // namespace quill

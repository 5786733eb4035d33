#pragma once

#include <string>

#include "platform/data/Random.h"

namespace quill {

/// The random name of this run of the client, by which the servers tell its connections.
class SocketClientProcessId {
public:
    const std::string& id() const { return id_; }
    void renew() { id_ = newId(); }

private:
    // Scripted clients draw the same random numbers in each run, and yet are different devices.
    static std::string newId() { return platform::secretText(8); }

    std::string id_ = newId();
};

}  // namespace quill

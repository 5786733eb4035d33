#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "platform/net/Http.h"
#include "platform/net/Network.h"
#include "server/machine/Machine.h"

namespace server {

class Guests;

/// The content server: pictures and sounds that clients download because their package lacks them.
class ContentFiles {
public:
    ContentFiles(const Machine& machine, Guests& guests) : machine_(machine), guests_(guests) {}

    /// Throws when the port can't be had; returns its number.
    std::uint16_t open(const std::string& address, std::uint16_t port);

private:
    platform::HttpReply find(std::string_view url) const;

    const Machine& machine_;
    Guests& guests_;
    std::unique_ptr<platform::Listening> port_;
};

/// Where the packed content holds the file that clients download from `place`; empty for a place at
/// which there never is a file.
std::string packedPath(std::string_view place);

}  // namespace server

#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace quill {

/// Where the game's servers are: settings of the build.
struct ServerAddresses {
    /// The public servers lie below this domain, each environment under its own name.
    std::string domain = "quillmarch.example";
    std::string chatHost = "chat.quillmarch.example";
    std::string contentServer = "http://content.quillmarch.example/";
    std::string developerHost = "localhost";

    /// A server that is named here takes the place of the public ones.
    std::string host;
    std::int32_t apiPort = 0;
    std::int32_t gamePort = 0;
    std::int32_t metaPort = 0;
    std::int32_t chatPort = 0;
    std::int32_t contentPort = 0;

    bool isLocal() const { return !host.empty() && apiPort != 0; }
};

/// The hosts of the socket servers, each with the ports that are tried in order.
struct SocketServerLocations {
    std::string game_host;
    std::vector<std::int32_t> game_ports;
    std::string meta_host;
    std::vector<std::int32_t> meta_ports;
    std::string chat_host;
    std::vector<std::int32_t> chat_ports;
};

}  // namespace quill

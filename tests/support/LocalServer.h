#pragma once

#include <spdlog/logger.h>
#include <spdlog/sinks/ostream_sink.h>

#include <filesystem>
#include <memory>
#include <optional>
#include <sstream>
#include <stdexcept>
#include <string>

#include "platform/files/MemoryFiles.h"
#include "platform/net/Network.h"
#include "platform/tween/Clock.h"
#include "platform/tween/Tweener.h"
#include "server/Server.h"

namespace test {

/// The game's own server inside a test, on the network and in the time of its clients. It works
/// whenever they do.
class LocalServer {
public:
    LocalServer(platform::Network& network, platform::Clock& clock, platform::Tweener& tweener)
        : machine_{network, clock, tweener, packaged, log_} {
        pack("v1");
    }

    /// Makes a content version the newest; it is served from the next start on.
    void pack(const std::string& id, const std::string& buildings = R"([{"name": "castle"}])") {
        packVersion(id, R"({"locale": "__all", "Building": )" + buildings +
                            R"(, "Localization": [{"key": "a", "text": "A"}]})");
    }
    /// The same for a whole version, as text.
    void packVersion(const std::string& id, const std::string& version) {
        if (!packaged.write("versions/" + id + ".json", version) ||
            !packaged.write("versions/index.json", "[\"" + id + "\"]")) {
            throw std::logic_error("files in memory can't fail");
        }
    }

    void start() {
        server_.reset();
        machine_.worked = worked;
        // Cheap hashes, made at once: what a test sees doesn't depend on threads.
        server_ = std::make_unique<server::Server>(
            machine_, server::Settings{.ports = ports,
                                       .file = file,
                                       .passwordCost = {.memory = 1, .rounds = 1},
                                       .workers = 0,
                                       .seed = seed});
        ports = server_->ports();
    }
    void stop() { server_.reset(); }

    std::string log() const { return text_.str(); }
    server::Rooms& rooms() const { return server_->rooms(); }
    server::Drafts& drafts() const { return server_->drafts(); }
    const server::MatchNews& matchNews() const { return server_->matchNews(); }
    server::Database& database() const { return server_->database(); }

    /// How long the server has worked, in seconds: in a test all is done in no time.
    double (*worked)() = [] { return 0.0; };
    std::optional<std::uint64_t> seed;
    /// Empty keeps all in memory, for one start.
    std::filesystem::path file;
    /// The same at every start, as clients expect.
    server::Ports ports;
    platform::MemoryFiles packaged;

private:
    std::ostringstream text_;
    spdlog::logger log_{"server", std::make_shared<spdlog::sinks::ostream_sink_st>(text_)};
    server::Machine machine_;
    std::unique_ptr<server::Server> server_;
};

}  // namespace test

#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "platform/data/Json.h"
#include "platform/net/Network.h"
#include "server/Server.h"
#include "tests/support/Rubbish.h"
#include "wire/MessageCodec.h"

namespace lab {

/// A player with an account who says to the server whatever others say, changed bit by bit, in any
/// order and on several lines at once.
class Vandal {
public:
    Vandal(platform::Network& network, const server::Ports& ports, std::uint64_t seed);

    /// What somebody else has said; requests have no port. What is secret in it isn't learned, but
    /// the server must never tell it.
    void overhear(std::uint16_t port, const json::object& message);
    void act();
    /// Whether the server has heard all that was said on the lines.
    bool isHeard() const;
    /// Ends all lines.
    void leave();

    std::vector<std::string> errors;
    int said = 0;

private:
    struct Line {
        std::uint16_t port;
        std::unique_ptr<platform::Connection> connection = {};
        quill::FrameReader reader = {};
        bool isIn = false;
        int unheard = 0;

        void end() { *this = {port}; }
    };

    void logIn();
    /// One more account, which nobody will use.
    void makeUpSomebody();
    void say(Line& line, const json::object& message);
    void connect(Line& line);
    void join(Line& line);
    void ask(Line& line);
    void write(Line& line, const json::object& message);
    void request(json::object vars);
    void hear(Line& line, platform::BytesView bytes);
    /// Returns the route.
    std::string read(const std::string& text);
    json::object anyMessage(std::uint16_t port);
    void makeOwn(json::object& message);

    platform::Network& network_;
    const server::Ports ports_;
    platform::Random dice_;
    test::Rubbish rubbish_;
    std::string id_, token_;
    const std::string password_;
    int device_ = 0;
    std::vector<Line> lines_;
    std::array<std::unique_ptr<platform::HttpCall>, 8> requests_;
    std::map<std::uint16_t, std::map<std::string, json::object>> known_;
    std::map<std::string, json::value, std::less<>> own_;  // what the server last said, by field
    std::set<std::string> secrets_;                        // of others
};

}  // namespace lab

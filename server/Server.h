#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <optional>
#include <string>

#include "server/accounts/Password.h"
#include "server/machine/Machine.h"
#include "wire/PayloadKey.h"

namespace server {

class Database;
class Drafts;
class MatchNews;
class Rooms;

struct Ports {
    std::uint16_t api = 0;
    std::uint16_t game = 0;
    std::uint16_t meta = 0;
    std::uint16_t chat = 0;
    std::uint16_t content = 0;
};

struct Settings {
    std::string address = "127.0.0.1";
    /// 0 takes any free one.
    Ports ports;
    /// Where the server keeps what it knows; an empty path keeps it in memory.
    std::filesystem::path file;
    /// Enciphers what a player may have but not read, such as the opponent's hand.
    std::string payloadKey = quill::PAYLOAD_KEY;
    PasswordCost passwordCost;
    int workers = 2;
    /// Who may come from one address at once; more come slowly.
    int people = 30;
    /// Deals the same cards each time the server begins; none for chance.
    std::optional<std::uint64_t> seed;
};

/// The game's server. It works in Network::poll() and Tweener::advance(), so that it runs as well
/// inside of a test, beside its clients.
class Server {
public:
    /// Throws std::runtime_error with the reason when it can't start.
    Server(const Machine& machine, const Settings& settings);
    ~Server();

    /// The ports that it has got.
    const Ports& ports() const;
    Rooms& rooms() const;
    // For whoever tells of matches that nobody has played.
    Drafts& drafts() const;
    const MatchNews& matchNews() const;
    /// All that it knows; for whoever looks whether that adds up.
    Database& database() const;

private:
    struct Parts;
    std::unique_ptr<Parts> parts_;
};

}  // namespace server

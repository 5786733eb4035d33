#pragma once

#include <cstdint>
#include <string>

#include "platform/data/Json.h"
#include "platform/data/Random.h"
#include "wire/messages/Packs.h"

namespace platform {
class Clock;
}

namespace server {

class Acts;
class Book;
class Database;
class Peer;
class Rewards;
class Sockets;
class StartData;
class Versions;
struct Act;
struct Cause;

/// The packs that players own, and what is in them. It is theirs as soon as they open one; the pack
/// stays, and shows the same, until they have seen it.
class Packs {
public:
    struct Host {
        Database& database;
        Book& book;
        Versions& versions;
        Sockets& sockets;
        const platform::Clock& clock;
    };
    Packs(const Host& host, Acts& acts, Rewards& rewards, StartData& startData, std::uint64_t seed);

    void add(const std::string& account, const std::string& kind, std::int64_t count,
             const Cause& cause);
    bool exists(std::string_view kind) const;
    /// All that the player has.
    wire::OwnedPacks list(const std::string& account) const;
    /// Seconds until the next one that comes by itself; 0 when it is there.
    double untilFreePack(const std::string& account) const;

private:
    wire::PackOpened open(const Act& act, const wire::OpenPack& wish);
    wire::PackOpened openFreePack(const Act& act, const wire::OpenPack& wish);
    /// Its cards, and what else is in it.
    wire::PackOpened draw(const Act& act, const std::string& name);
    wire::PackOpened answer(const std::string& account, const wire::OpenPack& wish,
                            wire::PackOpened content) const;
    void confirmSeen(Peer& peer, const wire::PackSeen& pack);
    void takeAway(const std::string& account, const std::string& name, std::int64_t id);

    const Host host_;
    platform::Random random_;
};

}  // namespace server

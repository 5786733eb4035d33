#pragma once

#include <cstdint>
#include <string>

#include "platform/data/JsonFwd.h"
#include "wire/messages/Store.h"

namespace platform {
class Clock;
}

namespace quill {
class StoreItem;
}

namespace server {

class Book;
class Boosts;
class Database;
class Deals;
class Packs;
class Peer;
class Sockets;
class StartData;
class Versions;

/// What the shop remembers of each player: what they bought, and the offers that are only for them.
class StoreTracking {
public:
    struct Host {
        Database& database;
        Book& book;
        Versions& versions;
        const Boosts& boosts;
        const Deals& deals;
        const Packs& packs;
        const platform::Clock& clock;
    };
    StoreTracking(const Host& host, Sockets& sockets, StartData& startData);

    std::int64_t bought(const std::string& account, const std::string& item) const;
    void countBought(const std::string& account, const std::string& item, std::int64_t quantity);
    /// Whether the player has to wait until tomorrow.
    bool isBoughtToday(const std::string& account, const std::string& item) const;
    /// Whether the player's own time for the item is over.
    bool isExpired(const std::string& account, const quill::StoreItem& item) const;

    /// Tells the player's client all of this anew.
    void tell(const std::string& account) const;

private:
    json::object describe(const std::string& account) const;
    /// The player sees the item for the first time: their time for it begins.
    void see(Peer& peer, const wire::SawStoreItem& seen);
    std::int64_t secondsLeft(const quill::StoreItem& item, std::int64_t seen) const;
    std::int64_t now() const;

    const Host host_;
    Sockets& sockets_;
};

}  // namespace server

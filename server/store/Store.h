#pragma once

#include <cstdint>
#include <string>

#include "platform/data/JsonFwd.h"
#include "wire/messages/Store.h"

namespace platform {
class Clock;
}

namespace server {

class Accounts;
class Acts;
class Book;
class Boosts;
class Currencies;
class Deals;
class Decks;
class Packs;
class Prizes;
class Ranks;
class Rewards;
class StoreTracking;
class Versions;
struct Act;

/// Sells what the content table "Store" offers.
class Store {
public:
    struct Host {
        Accounts& accounts;
        Book& book;
        Boosts& boosts;
        Currencies& currencies;
        Deals& deals;
        Decks& decks;
        Packs& packs;
        Prizes& prizes;
        const Ranks& ranks;
        Rewards& rewards;
        StoreTracking& tracking;
        Versions& versions;
        const platform::Clock& clock;
    };
    Store(const Host& host, Acts& acts);

private:
    struct Purchase;

    wire::ItemBought buy(const Act& act, const wire::BuyStoreItem& wish);
    /// What the player wants, as the shop has it. Throws a Refusal for what it doesn't sell.
    Purchase read(const Act& act, const wire::BuyStoreItem& wish) const;
    /// Throws a Refusal when this player can't have it now.
    void check(const Purchase& purchase) const;
    void checkTime(const Purchase& purchase) const;
    std::int64_t mostFor(const Purchase& purchase) const;
    wire::ItemBought pay(const Purchase& purchase);
    void deliver(const Purchase& purchase);
    /// The deck that the player can make of the cards that they have bought.
    void addDeck(const Purchase& purchase);

    const Host host_;
};

}  // namespace server

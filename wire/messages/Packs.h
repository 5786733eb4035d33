#pragma once

#include "wire/Record.h"

/// Packs of cards.
namespace wire {

/// How likely which cards are.
struct PackInfo {
    static constexpr const char* ROUTE = "packInfoTable";
    json::object table;
};
BOOST_DESCRIBE_STRUCT(PackInfo, (), (table))

/// What the player has and hasn't opened, by kind.
struct OwnedPack {
    std::int32_t id = 0;
    std::int32_t openPrice = 0;     // 0: it can be opened
    std::string openPriceCurrency;  // "cp", or "bp" for silver
};
BOOST_DESCRIBE_STRUCT(OwnedPack, (), (id, openPrice, openPriceCurrency))

struct OwnedPacks {
    quill::OrderedMap<std::vector<OwnedPack>> table;
};
BOOST_DESCRIBE_STRUCT(OwnedPacks, (), (table))

/// What else was in it: so many points ("cp"), or a "castle" of that name.
struct Loot {
    std::string type;
    std::optional<std::int32_t> amount;
    std::optional<std::string> name;
};
BOOST_DESCRIBE_STRUCT(Loot, (), (type, amount, name))

struct PackOpened {
    static constexpr const char* ROUTE = "packOpenResult";
    std::string status;  // "success", or why not
    std::string packName;
    std::int32_t packId = 0;
    std::vector<std::string> cards;
    quill::OrderedMap<std::int32_t> updates;  // how many of each the player has now
    std::vector<Loot> loot;
    std::optional<double> timedFreeUpdateSeconds;  // until the next free one
};
BOOST_DESCRIBE_STRUCT(PackOpened, (),
                      (status, packName, packId, cards, updates, loot, timedFreeUpdateSeconds))

struct OpenPack {
    static constexpr const char* ROUTE = "openPack";
    using Answer = PackOpened;
    bool useSilverExchange = false;
    std::string itemName;  // the kind of pack
    std::int32_t id = 0;
    bool isTimedFree = false;
};
BOOST_DESCRIBE_STRUCT(OpenPack, (), (useSilverExchange, itemName, id, isTimedFree))

struct PackSeenConfirmed {
    static constexpr const char* ROUTE = "userSawPackOpenedConfirmed";
    std::string packName;
    std::int32_t packId = 0;
};
BOOST_DESCRIBE_STRUCT(PackSeenConfirmed, (), (packName, packId))

/// Said until it is confirmed. Before that the pack can be opened again, with the same cards.
struct PackSeen {
    static constexpr const char* ROUTE = "userSawPackOpened";
    using Answer = PackSeenConfirmed;
    std::string packName;
    std::int32_t packId = 0;
};
BOOST_DESCRIBE_STRUCT(PackSeen, (), (packName, packId))

}  // namespace wire

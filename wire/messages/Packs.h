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

/// What was in it, and what the player has of that now.
using PackOpened = Bare<"packOpenResult">;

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

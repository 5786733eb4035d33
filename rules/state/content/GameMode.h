#pragma once

#include "base/ServerLoaded.h"

namespace quill {

/// A way to play a match, with its rule switches: one row of the content table "GameMode".
class GameMode : public ServerLoaded {
public:
    static constexpr std::string_view STANDARD = "standard";
    static constexpr std::string_view HERO = "hero";

    void load(const json::object& row) override;

    std::string name;
    bool active = false;
    bool live = false;  // offered outside beta builds
    std::int32_t ordinal = 0;
    bool allowDefaultDecks = false;
    std::int32_t maxFactions = 0;  // in one deck
    bool cornerSpawn = false;
    bool spawnModeOpposite = false;
    bool summonSick_move = false;
    bool summonSick_attack = false;
    bool halfAura = false;
    bool chargeIgnoreSummonSick = false;
    // Cards that a deck with the faction may not contain.
    std::vector<std::string> excludeCards_crusaders;
    std::vector<std::string> excludeCards_pirates;
    std::vector<std::string> excludeCards_vikings;
    std::vector<std::string> excludeCards_warlocks;
    std::vector<std::string> excludeCards_ninjas;
    std::vector<std::string> excludeCards_druids;

protected:
    void fields(Fields& field) override;
};

}  // namespace quill

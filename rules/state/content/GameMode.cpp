/*
 * Fills a mode from its content row: the base class loads first, then the card lists are cut out
 * of their texts.
 */
#include "rules/state/content/GameMode.h"

#include "base/Split.h"
#include "platform/data/Json.h"

namespace quill {

// The excluded cards are absent here because their columns have other names than the members and
// need splitting, which load does.
void GameMode::fields(Fields& field) {
    field("name", name);
    field("active", active);
    field("live", live);
    field("ordinal", ordinal);
    field("allowDefaultDecks", allowDefaultDecks);
    field("maxFactions", maxFactions);
    field("cornerSpawn", cornerSpawn);
    field("spawnModeOpposite", spawnModeOpposite);
    field("summonSick_move", summonSick_move);
    field("summonSick_attack", summonSick_attack);
    field("halfAura", halfAura);
    field("chargeIgnoreSummonSick", chargeIgnoreSummonSick);
}

void GameMode::load(const json::object& row) {
    ServerLoaded::load(row);
    const auto excluded = [&](const char* column) {
        // One column holds all cards of a faction, so "a,b" becomes the two entries "a" and "b".
        return split(toPlainText(platform::member(row, column)), ',');
    };
    excludeCards_crusaders = excluded("exclude_crusaders");
    excludeCards_pirates = excluded("exclude_pirates");
    excludeCards_vikings = excluded("exclude_vikings");
    excludeCards_warlocks = excluded("exclude_warlocks");
    excludeCards_ninjas = excluded("exclude_ninjas");
    excludeCards_druids = excluded("exclude_druids");
}

}  // namespace quill

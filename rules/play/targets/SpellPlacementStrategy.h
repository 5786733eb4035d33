/*
 * Declares the check of where a card may land, for one tile or for the whole board. Both public
 * calls first build a Question and then put tiles to the private allows, so their answers agree.
 */
#pragma once

#include <string_view>

#include "base/Inject.h"
#include "rules/state/map/BooleanMap2D.h"
#include "rules/state/map/Tile.h"

namespace quill {

class CompGetAllTargets;
class MapsModel;
class MatchContent;
class MatchModel;
class ModifySpellModel;
class PlayerEffectsProvider;
class Spell;
class UnitSpawn;
class ValidPositionStrategy;

/// On which tiles a player may drop a card.
class SpellPlacementStrategy {
public:
    bool allows(const Spell& spell, Tile tile, std::string_view owner) const;
    BooleanMap2D getTiles(const Spell& spell, std::string_view owner) const;

private:
    struct Zone;
    struct Question;
    static const Zone ZONES[];
    static const Zone BESIDE_NAMED;

    Question ask(const Spell& spell, std::string_view owner) const;
    // Null means that no zone limits the card, and then occupied tiles are allowed too.
    const Zone* findZone(std::string_view value, std::string_view owner) const;
    bool allows(const Question& question, Tile tile) const;
    bool hits(const Question& question, Tile tile) const;
    // Needs a Question with a zone and a tile on the board, both of which allows ensures.
    bool isInZone(const Question& question, Tile tile) const;

    Inject<CompGetAllTargets> componentTargets_;
    Inject<MapsModel> maps_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<ModifySpellModel> modify_;
    Inject<PlayerEffectsProvider> playerEffects_;
    Inject<UnitSpawn> units_;
    Inject<ValidPositionStrategy> positions_;
};

}  // namespace quill

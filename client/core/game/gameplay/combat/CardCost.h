#pragma once

#include <cstdint>
#include <string_view>

#include "core/game/gameplay/map_objects/Piece.h"
#include "framework/injector/Inject.h"

namespace client {

class CombatObjectModel;
class EffectsProvider;
class GetMainBase;
class MatchModel;
class PlayerEffectsProvider;
class PlayerSpell;
class Spell;
class Unit;
class UnitModel;

/// What a card costs a player now. AttributeProvider answers with it.
class CardCost {
public:
    /// `card` is the one in the hand, with what other cards did to it, or null.
    std::int32_t get(const Spell& spell, const PlayerSpell* card, std::string_view owner) const;

private:
    const Unit* placedUnit(const Spell& spell) const;
    std::int32_t withMods(std::int32_t cost, const Unit* unit, const PlayerSpell& card) const;
    std::int32_t withUnitEffects(std::int32_t cost, const Spell& spell, const Unit& unit,
                                 std::string_view owner) const;
    std::int32_t withSpellEffects(std::int32_t cost, std::string_view owner) const;
    std::int32_t withOwnEffects(std::int32_t cost, std::string_view kind,
                                std::string_view owner) const;

    Inject<CombatObjectModel> definitions_;
    Inject<EffectsProvider> effects_;
    Inject<GetMainBase> mainBase_;
    Inject<MatchModel> match_;
    Inject<PlayerEffectsProvider> playerEffects_;
    Inject<UnitModel> units_;
};

}  // namespace client

#pragma once

#include <cstdint>
#include <string_view>

#include "base/Inject.h"

namespace quill {

class EffectsProvider;
class GetMainBase;
class MatchContent;
class MatchModel;
class PlayerEffectsProvider;
class PlayerSpell;
class Spell;
class Unit;

/// Works out what a card costs a player now; AttributeProvider answers with it. The cost is a whole
/// number after every step, and only the end of all steps is kept from falling below 0.
class CardCost {
public:
    std::int32_t get(const Spell& spell, const PlayerSpell* card, std::string_view owner) const;

private:
    void addMods(std::int32_t& cost, const PlayerSpell& card, const Unit* unit) const;
    void addUnitEffects(std::int32_t& cost, const Spell& spell, const Unit& unit,
                        std::string_view owner) const;
    void addSpellEffects(std::int32_t& cost, std::string_view owner) const;
    void addOwnEffects(std::int32_t& cost, std::string_view kind, std::string_view owner) const;

    Inject<EffectsProvider> effects_;
    Inject<GetMainBase> mainBase_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<PlayerEffectsProvider> playerEffects_;
};

}  // namespace quill

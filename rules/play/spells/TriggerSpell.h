#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "rules/play/spells/BaseSpellHandler.h"
#include "rules/play/triggers/EventSpellsActivateGroup.h"

namespace quill {

class ActivateEventSpells;
class CastOnDeath;
class CastOnEffectExpire;
class EffectsProvider;

/// Fires what pieces would do on another occasion: when they awaken, when they come, when a monster
/// is played, or when they die.
class TriggerSpell : public BaseSpellHandler {
public:
    Chain<> doAction(Cast action, const SpellComponent& component) override;

private:
    Chain<> fire(Cast action, const SpellComponent& component);
    void gather(EventSpellsActivateGroup& group, SpellAction& action,
                const SpellComponent& component) const;
    void gatherLastWill(EventSpellsActivateGroup& group, const SpellAction& action) const;
    std::vector<std::string> abilities(const Piece& piece, std::string_view occasion) const;
    Piece getRandomLastWillObject() const;
    bool hasLastWill(const Piece& piece) const;
    /// Cards that count the monsters played.
    void countMonster();

    Inject<ActivateEventSpells> casts_;
    Inject<CastOnDeath> castOnDeath_;
    Inject<CastOnEffectExpire> castOnExpire_;
    Inject<EffectsProvider> effects_;
};

}  // namespace quill

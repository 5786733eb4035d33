#pragma once

#include <string>

#include "base/OrderedMap.h"
#include "rules/play/spells/BaseSpellHandler.h"

namespace quill {

class AttackSyncWhenBuildingDestroyed;
class CardFeedback;
class ChangeCombatObjects;
class EffectsManager;
class EffectsProvider;

/// Takes pieces off the board and gives their cards back to the players who once played them.
class ReturnToHandSpell : public BaseSpellHandler {
public:
    Chain<> doAction(Cast action, const SpellComponent& component) override;

private:
    using Numbers = OrderedMap<std::int32_t>;

    Chain<> returnOnce(Cast action, const SpellComponent& component, Numbers friendlyMods);
    Pieces takeTargets(SpellAction& action, const SpellComponent& component);
    void giveCard(const Piece& piece, const SpellAction& action, const SpellComponent& component,
                  const Numbers& friendlyMods);
    /// What the caster's pieces do to cards that come back to the caster.
    Numbers getFriendlyMods(const std::string& caster) const;

    Inject<AttackSyncWhenBuildingDestroyed> auras_;
    Inject<CardFeedback> feedback_;
    Inject<ChangeCombatObjects> board_;
    Inject<EffectsManager> effects_;
    Inject<EffectsProvider> effectsOf_;
};

}  // namespace quill

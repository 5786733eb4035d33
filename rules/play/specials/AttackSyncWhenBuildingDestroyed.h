#pragma once

#include "base/BusListener.h"
#include "rules/state/actions/DamageGroup.h"

namespace quill {

class AttributeProvider;
class ChangeHealth;
class EffectsManager;
class MatchContent;
class MatchModel;

/// Takes from the units what they had only by a piece that they have lost.
class AttackSyncWhenBuildingDestroyed : public BusListener {
public:
    /// Of their health. Newer content has EffectsManager's rule in its place.
    void constrain(const DamageGroup& damage);
    /// The same after a card, whoever died of it.
    void constrainAfterSpell(const DamageGroup& damage);
    /// The same after pieces went or changed sides. Only buildings count.
    void constrainWithout(const Pieces& gone);
    /// What is shown of their attack values.
    void syncStats();

private:
    /// Whom this very damage has killed.
    Pieces killedBy(const DamageGroup& damage) const;
    bool givesHealth(const Piece& piece) const;
    void constrainAll();

    Inject<AttributeProvider> attributes_;
    Inject<EffectsManager> effects_;
    Inject<ChangeHealth> health_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
};

}  // namespace quill

#pragma once

#include <cstdint>
#include <optional>

#include "base/Chain.h"
#include "base/Inject.h"
#include "rules/state/actions/ActionEnd.h"
#include "rules/state/actions/IAction.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttributeProvider;
class ChangeHealth;
class CombatAnimator;
class EffectsProvider;
class FigureMotion;
class MatchModel;
class MatchSounds;

/// The turn's first step: borrowed pieces go back to their owners, and wounds heal.
class HealthRegen {
public:
    Chain<ActionEnd> execute(Action action);

private:
    /// What was taken for one turn goes back to its owner.
    void returnBorrowed();
    /// The unit's health after this step.
    std::int32_t newHealth(const Piece& unit) const;

    Inject<AttributeProvider> attributes_;
    Inject<ChangeHealth> health_;
    Inject<CombatAnimator> animator_;
    Inject<EffectsProvider> effects_;
    Inject<MatchModel> match_;
    Inject<MatchSounds> sounds_;
    Inject<FigureMotion> figures_;
};

}  // namespace quill

#pragma once

#include <cstdint>
#include <optional>

#include "core/game/gameplay/actions/ActionEnd.h"
#include "core/game/gameplay/actions/IAction.h"
#include "core/game/gameplay/map_objects/Piece.h"
#include "framework/injector/Inject.h"
#include "framework/util/Chain.h"

namespace client {

class AttributeProvider;
class ChangeHealth;
class CombatAnimator;
class EffectsProvider;
class MatchModel;
class MatchSounds;
class MindControlCleanup;

/// The turn's first step: borrowed pieces go back to their owners, and wounds heal.
class HealthRegen {
public:
    Chain<ActionEnd> execute(Action action);

private:
    /// The unit's health after this step.
    std::int32_t newHealth(const Piece& unit) const;

    Inject<AttributeProvider> attributes_;
    Inject<ChangeHealth> health_;
    Inject<CombatAnimator> animator_;
    Inject<EffectsProvider> effects_;
    Inject<MatchModel> match_;
    Inject<MatchSounds> sounds_;
    Inject<MindControlCleanup> mindControl_;
};

}  // namespace client

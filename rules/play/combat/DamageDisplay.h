#pragma once

#include "base/BusListener.h"
#include "base/Chain.h"
#include "rules/state/actions/DamageGroup.h"
#include "rules/state/actions/IAction.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class CombatAnimator;
class CombatObjectDeathDisplay;

/// Shows what a strike did: numbers, health bars and deaths.
class DamageDisplay : public BusListener {
public:
    /// With `instantUpdate` the health bars change at once, else when the first of the dead falls.
    Chain<> execute(DamageGroupPtr damage, DamageDisplayOptions options = {},
                    bool instantUpdate = false);

private:
    Pieces killedBy(const DamageGroup& damage) const;
    void updateHealthDisplays(const DamageGroup& damage);

    Inject<CombatAnimator> animator_;
    Inject<CombatObjectDeathDisplay> deaths_;
};

}  // namespace quill

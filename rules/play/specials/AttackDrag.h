#pragma once

#include "base/Chain.h"
#include "base/Inject.h"
#include "rules/state/actions/IAction.h"
#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class CombatAnimator;
class EffectsProvider;
class MatchContent;
class PushPiece;

/// Some attackers pull their target one tile closer.
class AttackDrag {
public:
    // False for an attacker without a unit definition, for a drag of zero, and for a target immune
    // to knockback.
    bool willDrag(const Piece& attacker, const Piece& target) const;
    // Takes its pieces by value, because the chain still needs them after the wait.
    Chain<> execute(Piece attacker, Piece target);

private:
    Inject<CombatAnimator> animator_;
    Inject<EffectsProvider> effects_;
    Inject<MatchContent> content_;
    Inject<PushPiece> push_;
};

}  // namespace quill

/*
 * Declares the pull as a question that changes nothing and a coroutine that asks it again before
 * it moves the target.
 */
#pragma once

#include "core/game/gameplay/actions/IAction.h"
#include "core/game/gameplay/map/Tile.h"
#include "core/game/gameplay/map_objects/Piece.h"
#include "framework/injector/Inject.h"
#include "framework/util/Chain.h"

namespace client {

class CombatAnimator;
class CombatObjectModel;
class EffectsProvider;
class PushPiece;

/// Some attackers pull their target one tile closer.
class AttackDrag {
public:
    bool willDrag(const Piece& attacker, const Piece& target) const;
    // The pieces and the action are taken by value, because the coroutine still needs them after
    // it has been suspended.
    Chain<> execute(Piece attacker, Piece target, Action action);

private:
    Inject<CombatAnimator> animator_;
    Inject<CombatObjectModel> definitions_;
    Inject<EffectsProvider> effects_;
    Inject<PushPiece> push_;
};

}  // namespace client

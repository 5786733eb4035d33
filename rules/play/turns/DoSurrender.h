/*
 * Declares the step that carries out a surrender. Its execute marks the surrender, empties the
 * action queue, takes the castle's health and waits for its fall, or answers SKIPPED if the player
 * has no castle.
 */
#pragma once

#include "base/Chain.h"
#include "base/Inject.h"
#include "rules/state/actions/ActionEnd.h"
#include "rules/state/actions/IAction.h"

namespace quill {

class ActionQueue;
class ChangeHealth;
class CombatAnimator;
class CombatObjectDeathDisplay;
class GetMainBase;
class VictoryManager;

/// Brings down the castle of a player who gives up.
class DoSurrender {
public:
    Chain<ActionEnd> execute(Action action);

private:
    Inject<ChangeHealth> health_;
    Inject<CombatAnimator> animator_;
    Inject<CombatObjectDeathDisplay> death_;
    Inject<GetMainBase> mainBase_;
    Inject<ActionQueue> queue_;
    Inject<VictoryManager> victory_;
};

}  // namespace quill

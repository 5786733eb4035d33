/*
 * Declares a single coroutine that works through injected services and keeps no progress of its
 * own between calls.
 */
#pragma once

#include "core/game/gameplay/actions/ActionEnd.h"
#include "core/game/gameplay/actions/IAction.h"
#include "framework/injector/Inject.h"
#include "framework/util/Chain.h"

namespace client {

// Forward declarations suffice for the Inject members; the .cpp includes the full types.
class ActionQueue;
class ChangeHealth;
class CombatAnimator;
class CombatObjectDeathDisplay;
class GetMainBase;
class MatchModel;
class VictoryManager;

/// Brings down the castle of a player who gives up.
class DoSurrender {
public:
    // Yields SKIPPED if the owner has no castle, else COMPLETE.
    Chain<ActionEnd> execute(Action action);

private:
    Inject<ChangeHealth> health_;
    Inject<CombatAnimator> animator_;
    Inject<CombatObjectDeathDisplay> death_;
    Inject<GetMainBase> mainBase_;
    Inject<MatchModel> match_;
    Inject<ActionQueue> queue_;
    Inject<VictoryManager> victory_;
};

}  // namespace client

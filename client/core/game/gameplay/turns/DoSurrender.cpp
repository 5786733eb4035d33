/*
 * Plays a surrender as a blow that takes all of the castle's health. It marks the surrender,
 * empties the queue, shows the damage, applies it and then waits for the castle's death display.
 * Without a castle it stops after the first two steps and reports SKIPPED.
 */
#include "core/game/gameplay/turns/DoSurrender.h"

#include "core/game/gameplay/actions/ActionQueue.h"
#include "core/game/gameplay/combat/ChangeHealth.h"
#include "core/game/gameplay/combat/CombatObjectDeathDisplay.h"
#include "core/game/gameplay/combat/DamageGroup.h"
#include "core/game/gameplay/map_objects/GetMainBase.h"
#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"
#include "core/game/gameplay/show/CombatAnimator.h"
#include "core/game/gameplay/turns/VictoryManager.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(DoSurrender)

Chain<ActionEnd> DoSurrender::execute(Action action) {
    victory_->setSurrenderInProgress(true);
    queue_->reset();  // what the player wanted before
    const Piece castle = mainBase_->findByOwner(action->owner);
    if (!castle) co_return ActionEnd::SKIPPED;
    const auto group = std::make_shared<DamageGroup>();
    // This number is for display alone; health changes further down.
    group->add(castle, castle->health());
    co_await answered(
        [&](Done done) { animator_->flyup(group, "damage", action, std::move(done)); });
    // Set only after the damage has been shown.
    match_->didSurrender = true;
    // What was under way may have healed it meanwhile.
    health_->execute(castle, -castle->health());
    co_await death_->onSurrender(castle, action);
    co_return ActionEnd::COMPLETE;
}

}  // namespace client

#include "rules/turns/DoSurrender.h"

#include "rules/actions/ActionQueue.h"
#include "rules/combat/ChangeHealth.h"
#include "rules/combat/CombatObjectDeathDisplay.h"
#include "rules/combat/DamageGroup.h"
#include "rules/match/MatchModel.h"
#include "rules/pieces/GetMainBase.h"
#include "rules/pieces/ICombatObjectInstance.h"
#include "rules/show/CombatAnimator.h"
#include "rules/turns/VictoryManager.h"

namespace quill {

INJECTABLE(DoSurrender)

Chain<ActionEnd> DoSurrender::execute(Action action) {
    victory_->setSurrenderInProgress(true);
    queue_->reset();  // what the player wanted before
    const Piece castle = mainBase_->findByOwner(action->owner);
    if (!castle) co_return ActionEnd::SKIPPED;
    const auto group = std::make_shared<DamageGroup>();
    group->add(castle, castle->health());
    co_await answered(
        [&](Done done) { animator_->flyup(group, "damage", action, std::move(done)); });
    match_->didSurrender = true;
    // What was under way may have healed it meanwhile.
    health_->execute(castle, -castle->health());
    co_await death_->onSurrender(castle, action);
    co_return ActionEnd::COMPLETE;
}

}  // namespace quill

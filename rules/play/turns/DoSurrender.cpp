/*
 * Ends a match by surrender: the castle of the player who gives up loses all its health and falls.
 * The surrender is marked and the waiting actions are dropped before anything is awaited, so
 * neither is late while the numbers are shown. Health is taken directly, not through the steps of
 * combat damage.
 */
#include "base/Chain.h"
#include "base/Inject.h"
#include "base/Injector.h"
#include "rules/play/effects/ChangeHealth.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/play/show/CombatObjectDeathDisplay.h"
#include "rules/play/turns/VictoryManager.h"
#include "rules/state/actions/ActionEnd.h"
#include "rules/state/actions/DamageGroup.h"
#include "rules/state/actions/IAction.h"
#include "rules/state/actions/TurnActions.h"
#include "rules/state/match/ActionQueue.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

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

INJECTABLE(DoSurrender)

template <>
Chain<ActionEnd> carryOut<SurrenderAction>(Injector& injector, const Action& action) {
    return injector.get<DoSurrender>().execute(action);
}

Chain<ActionEnd> DoSurrender::execute(Action action) {
    victory_->setSurrenderInProgress(true);
    queue_->reset();  // what the player wanted before
    const Piece castle = mainBase_->findByOwner(action->owner);
    if (!castle) co_return ActionEnd::SKIPPED;
    const auto group = std::make_shared<DamageGroup>();
    // The number shown is the health of this moment, while the loss below reads it afresh. A
    // castle at 12 shows 12, and if it is healed to 15 meanwhile, it loses 15 and still ends at 0.
    group->add(castle, castle->health());
    co_await animator_->numbers(group, "damage");
    // What was under way may have healed it meanwhile.
    health_->execute(castle, -castle->health());
    co_await death_->onSurrender(castle);
    co_return ActionEnd::COMPLETE;
}

}  // namespace quill

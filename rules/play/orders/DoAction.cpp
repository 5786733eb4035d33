#include "rules/play/orders/DoAction.h"

#include <exception>

#include "base/Injector.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/BoardActions.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/actions/TurnActions.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

INJECTABLE(DoAction)

namespace {

const TextMap<Chain<ActionEnd> (*)(Injector& injector, const Action& action)> ROADS = {
    {"useSpell", carryOut<SpellAction>},
    {"move", carryOut<MovementAction>},
    {"attack", carryOut<AttackAction>},
    {"moveAndAttack", carryOut<MoveAndAttackAction>},
    {"surrender", carryOut<SurrenderAction>},
    {"endTurn", carryOut<EndTurnAction>},
    {"healthRegen", carryOut<HealthRegenAction>},
    {"dots", carryOut<DotsAction>},
    {"castOnExpire", carryOut<CastOnExpireAction>},
    {"upgrade", carryOut<UpgradeAction>},
    {"captureCollectResources", carryOut<CollectResourcesAction>},
    {"drawSpells", carryOut<BeginTurnDrawAction>},
    {"stealthHintAction", carryOut<StealthHintAction>},
};

}  // namespace

void DoAction::postConstruct() {
    listen(ActionEvent::DO, &DoAction::begin);
    listen(ActionEvent::PLAY_FROM_REALTIME, &DoAction::play);
}

/// The other player hears of an action after its first steps, which complete its record, and before
/// its end, on which the next one may follow.
void DoAction::begin(const Action& action) {
    Together others;
    const Done told = others.add();
    match_->run(carryOut(action, others));
    send(ActionEvent::BEGUN, action);
    told();
}

void DoAction::play(const Action& action) { match_->run(carryOut(action, {})); }

/// It ends in its own time, also when the turn no longer waits, and takes none of the others along
/// when it fails.
Chain<ActionEnd> DoAction::perform(Action step) {
    const auto result = std::make_shared<ActionEnd>(ActionEnd::SKIPPED);
    co_await answered([&](Done done) { match_->run(carryOut(step, {}, result), std::move(done)); });
    co_return *result;
}

Chain<> DoAction::carryOut(Action action, Together others, std::shared_ptr<ActionEnd> result) {
    ActionEnd end = ActionEnd::SKIPPED;
    std::exception_ptr error;
    try {
        end = co_await execute(action);
    } catch (...) {
        error = std::current_exception();
    }
    co_await others.over();
    if (result) *result = end;
    const bool isComplete = end == ActionEnd::COMPLETE;
    send(isComplete ? ActionEvent::DISPLAY_COMPLETE : ActionEvent::DISPLAY_SKIPPED, action);
    if (error) std::rethrow_exception(error);
}

Chain<ActionEnd> DoAction::execute(Action action) {
    const auto road = ROADS.find(action->type());
    if (road == ROADS.end()) co_return ActionEnd::SKIPPED;
    co_return co_await road->second(injector_, action);
}

}  // namespace quill

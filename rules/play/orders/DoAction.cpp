#include "rules/play/orders/DoAction.h"

#include <exception>

#include "base/Injector.h"
#include "rules/play/casting/SpellCaster.h"
#include "rules/play/combat/DoAttackOrHeal.h"
#include "rules/play/combat/DoMoveAndAttack.h"
#include "rules/play/movement/UnitMovement.h"
#include "rules/play/orders/DoEndTurnAction.h"
#include "rules/play/triggers/CastOnEffectExpire.h"
#include "rules/play/turns/ApplyDots.h"
#include "rules/play/turns/BeginTurnDraw.h"
#include "rules/play/turns/CollectResourceModel.h"
#include "rules/play/turns/DoStealthHint.h"
#include "rules/play/turns/DoSurrender.h"
#include "rules/play/turns/HealthRegen.h"
#include "rules/play/turns/UpgradeModel.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/BoardActions.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/actions/TurnActions.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

INJECTABLE(DoAction)

namespace {

template <class Executor, class Record>
Chain<ActionEnd> to(Injector& injector, const Action& action) {
    return injector.get<Executor>().execute(std::static_pointer_cast<Record>(action));
}

const TextMap<Chain<ActionEnd> (*)(Injector& injector, const Action& action)> ROADS = {
    {"useSpell", to<SpellCaster, SpellAction>},
    {"move", to<UnitMovement, MovementAction>},
    {"attack", to<DoAttackOrHeal, AttackAction>},
    {"moveAndAttack", to<DoMoveAndAttack, MoveAndAttackAction>},
    {"surrender", to<DoSurrender, SurrenderAction>},
    {"endTurn", to<DoEndTurnAction, EndTurnAction>},
    {"healthRegen", to<HealthRegen, HealthRegenAction>},
    {"dots", to<ApplyDots, DotsAction>},
    {"castOnExpire", to<CastOnEffectExpire, CastOnExpireAction>},
    {"upgrade", to<UpgradeModel, UpgradeAction>},
    {"captureCollectResources", to<CollectResourceModel, CollectResourcesAction>},
    {"drawSpells", to<BeginTurnDraw, BeginTurnDrawAction>},
    {"stealthHintAction", to<DoStealthHint, StealthHintAction>},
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

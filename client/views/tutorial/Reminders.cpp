#include "client/core/controls/InstanceCanActStrategy.h"
#include "client/core/controls/TurnAnalysis.h"
#include "client/views/hand/CardsHudView.h"
#include "client/views/tutorial/NuxSteps.h"
#include "rules/play/tutorial/NuxEvent.h"

namespace quill {

// What helps in all lessons: to whoever wants to end the turn too early, and to whoever waits.

namespace {

/// Lights what is left to do.
NuxTarget whatIsLeft(NuxCommand& step) {
    NuxTarget target = step.places->middle();
    const auto& analysis = step.get<TurnAnalysis>();
    if (analysis.canPlayCard()) {
        const auto hand = step.places->hand();
        if (hand) target.lit.parts = hand->playableCards();
        return target;
    }
    const auto& pieces = step.get<InstanceCanActStrategy>();
    const bool isMove = analysis.canUnitMove();
    for (const Piece& unit : step.units(true)) {
        if (isMove ? pieces.canMove(unit) : pieces.canAttack(unit)) {
            target.lit.pieces.push_back(unit);
        }
    }
    return target;
}

Chain<> answerEndTurn(NuxCommand& step) {
    step.sayText(step.news().text, "nux-waiting", whatIsLeft(step));
    co_await step.tap();
}

Chain<> remind(NuxCommand& step) {
    if (!step.isQuiet()) co_return;
    const char* const left = step.get<TurnAnalysis>().leftToDo();
    NuxTarget target = left ? whatIsLeft(step) : step.places->endTurn();
    target.leavesLight = true;
    co_await step.tell(left ? left : "nux.endTurn.jun2017", target);
}

}  // namespace

std::vector<NuxStep> reminders() {
    return {
        {"NuxDynamicMessage", &answerEndTurn, {NuxEvent::DYNAMIC_MESSAGE}, true, true},
        {"NuxIdleReminder", &remind, {NuxEvent::IDLE}, true},
    };
}

}  // namespace quill

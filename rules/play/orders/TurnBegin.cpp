/*
 * Passes the turn: switchFrom() gives it to the opponent, and execute() starts the chain pass(),
 * which announces the turn, waits while the starting hands are shown, plays the steps and calls
 * end(). From execute() until end() or reset() isSwitching_ is set, which turns away a second
 * start and keeps QueueAction from starting actions.
 */
#include "rules/play/orders/TurnBegin.h"

#include "rules/play/orders/ActionPlaybackModel.h"
#include "rules/play/orders/QueueAction.h"
#include "rules/play/tutorial/NuxModel.h"
#include "rules/state/actions/TurnActions.h"
#include "rules/state/match/ActionQueue.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/TurnEvent.h"
#include "rules/state/outside/GameScreen.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(TurnBegin)

namespace {

constexpr Pause UNTIL_HANDS_ARE_SHOWN{0.5};
constexpr double SHORTEST_TURN = 4.5;  // seconds, in a lesson

}  // namespace

void TurnBegin::postConstruct() { listen(MatchEvent::RESET, &TurnBegin::reset); }

void TurnBegin::reset() {
    isSwitching_ = false;
    // Nothing begins any more that would allow it.
    allowEnd();
}

void TurnBegin::switchFrom(const std::string& player) {
    if (isSwitching_ || !match_->current()) return;
    match_->setCurrentTurn(match_->current()->getOpponent(player));
    execute();
}

void TurnBegin::execute(bool incrementTurn) {
    if (isSwitching_) return;
    isSwitching_ = true;
    ChainRun::start(pass(incrementTurn), playback_->life(), *tweener_,
                    [](std::exception_ptr error) {
                        if (error) std::rethrow_exception(error);
                    });
}

Chain<> TurnBegin::pass(bool incrementTurn) {
    announce();
    const std::vector<Action> steps = this->steps(match_->currentTurn(), incrementTurn);
    while (screen_->showsStartingHands()) co_await UNTIL_HANDS_ARE_SHOWN;
    // Runs alongside the steps, not after them: if they take 3 seconds, ending the turn stays
    // barred for another 1.5.
    restart(SHORTEST_TURN, &TurnBegin::allowEnd);
    co_await playback_->play(steps);
    end();
}

void TurnBegin::announce() {
    queue_->reset();
    if (match_->currentTurn() == player_->id()) {
        nux_->cantEndTurnYet = true;
        // A timer left over from the turn before would otherwise lift the bar too early.
        cancel(&TurnBegin::allowEnd);
    }
    send(TurnEvent::NEW_TURN);
}

std::vector<Action> TurnBegin::steps(const std::string& owner, bool incrementTurn) const {
    const auto expire = std::make_shared<CastOnExpireAction>(owner);
    expire->countsTurn = incrementTurn;
    std::vector<Action> steps = {std::make_shared<HealthRegenAction>(owner),
                                 std::make_shared<DotsAction>(owner), expire};
    // Without a castle the upgrade is left out and the other steps stay in their order.
    // UpgradeAction is made from the castle's id, so its owner is set separately.
    if (const Piece castle = mainBase_->findByOwner(owner)) {
        steps.push_back(std::make_shared<UpgradeAction>(castle->id()));
        steps.back()->owner = owner;
    }
    steps.push_back(std::make_shared<CollectResourcesAction>(owner));
    steps.push_back(std::make_shared<BeginTurnDrawAction>(owner));
    steps.push_back(std::make_shared<StealthHintAction>(owner));
    return steps;
}

void TurnBegin::end() {
    // Must come before release(), which starts nothing while a turn is switching.
    isSwitching_ = false;
    send(TurnEvent::SWITCH_END);
    orders_->release();
}

void TurnBegin::allowEnd() { nux_->cantEndTurnYet = false; }

}  // namespace quill

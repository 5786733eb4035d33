#include "rules/turns/TurnBegin.h"

#include "rules/actions/ActionPlaybackModel.h"
#include "rules/actions/ActionQueue.h"
#include "rules/actions/TurnActions.h"
#include "rules/match/CurrentPlayer.h"
#include "rules/match/Match.h"
#include "rules/match/MatchEvent.h"
#include "rules/match/MatchModel.h"
#include "rules/outside/GameScreen.h"
#include "rules/pieces/GetMainBase.h"
#include "rules/pieces/ICombatObjectInstance.h"
#include "rules/turns/TurnEvent.h"
#include "rules/tutorial/NuxModel.h"

namespace quill {

INJECTABLE(TurnBegin)

void TurnBegin::postConstruct() {
    listen(TurnEvent::CLEANUP_COMPLETE, &TurnBegin::onTidy);
    listen(MatchEvent::RESET, &TurnBegin::reset);
}

void TurnBegin::reset() {
    isSwitching_ = false;
    cancel(&TurnBegin::play);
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
    send(TurnEvent::SWITCH_BEGIN);
    queue_->reset();
    if (match_->currentTurn() == player_->id()) {
        nux_->cantEndTurnYet = true;
        cancel(&TurnBegin::allowEnd);
    }
    match_->incrementTurnAfterCleanup = incrementTurn;
    match_->isEndingTurn = true;
    send(TurnEvent::NEW_TURN);
    play(steps(match_->currentTurn()));
    match_->isEndingTurn = false;
}

std::vector<Action> TurnBegin::steps(const std::string& owner) const {
    std::vector<Action> steps = {std::make_shared<HealthRegenAction>(owner),
                                 std::make_shared<DotsAction>(owner),
                                 std::make_shared<CastOnExpireAction>(owner)};
    if (const Piece castle = mainBase_->findByOwner(owner)) {
        steps.push_back(std::make_shared<UpgradeAction>(castle->id()));
        steps.back()->owner = owner;
    }
    steps.push_back(std::make_shared<CollectResourcesAction>(owner));
    steps.push_back(std::make_shared<BeginTurnDrawAction>(owner));
    steps.push_back(std::make_shared<StealthHintAction>(owner));
    return steps;
}

void TurnBegin::play(const std::vector<Action>& steps) {
    if (screen_->showsStartingHands()) return restart(0.5, &TurnBegin::play, steps);
    playback_->playActions(steps);
    restart(4.5, &TurnBegin::allowEnd);
}

void TurnBegin::allowEnd() { nux_->cantEndTurnYet = false; }

void TurnBegin::onTidy() {
    isSwitching_ = false;
    send(TurnEvent::SWITCH_END);
}

}  // namespace quill

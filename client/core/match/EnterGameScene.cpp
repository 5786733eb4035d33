#include "client/core/match/EnterGameScene.h"

#include <utility>

#include "client/controller/MenuEvent.h"
#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/ViewController.h"
#include "client/core/match/MatchScreen.h"
#include "rules/play/effects/ChangeCombatObjects.h"
#include "rules/play/turns/VictoryManager.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/IsTutorialStrategy.h"

namespace quill {

INJECTABLE(EnterGameScene)
INJECTABLE(MatchTransition)

void EnterGameScene::postConstruct() {
    listen(StateEvent::DISPLAYED, &EnterGameScene::onDisplayed);
    listen(StateEvent::CANCELLED, &EnterGameScene::onCancelled);
    listen(MatchScreen::LOADED, &EnterGameScene::onLoaded);
}

Chain<> EnterGameScene::show(MatchDataSet set) {
    const bool isReload = states_->inGame();
    if (isReload) {
        co_await answered([&](Done done) { transition_->cover(isLostPuzzle(), std::move(done)); });
    }
    co_await answered([&](Done done) { board_->loadNewMatch(set, std::move(done)); });
    co_await answered([&](Done done) {
        displayed_ = std::move(done);
        if (states_->inGame()) {
            send(StateEvent::RELOAD);
        } else {
            send(StateEvent::SWITCH_STATE, {States::GAME});
        }
    });
    co_await answered([&](Done done) { board_->updateDisplays(std::move(done)); });
    if (const auto screen = viewControl_->findView<MatchScreen>();
        screen && !screen->gameHudReady()) {
        co_await answered([&](Done done) { loaded_ = std::move(done); });
    }
    if (isReload) {
        co_await answered([&](Done done) { transition_->uncover(std::move(done)); });
    }
}

bool EnterGameScene::isLostPuzzle() const {
    return tutorial_->isPuzzleMatch() && victory_->quickVictor() != player_->id();
}

void EnterGameScene::onDisplayed() {
    if (const Done done = std::exchange(displayed_, {})) done();
}

void EnterGameScene::onLoaded() {
    if (const Done done = std::exchange(loaded_, {})) done();
}

// Whoever has cancelled the load may begin another one at once.
void EnterGameScene::onCancelled() { restart(0, &EnterGameScene::giveUp); }

// Who waits for the screen has locked it, so one must come.
void EnterGameScene::giveUp() {
    if (displayed_ && !states_->loading()) send(MenuEvent::CRITICAL_FAILURE_REBOOT);
}

}  // namespace quill

/*
 * Plays a list of actions one at a time. playActions queues them, tryStart begins once the game is
 * displayed, and next sends PLAYBACK for the front action and then waits until DISPLAY_COMPLETE or
 * DISPLAY_SKIPPED comes back for it. With the queue empty, end stops the playback. A match reset
 * or a switch to another state drops everything.
 */
#include "core/game/gameplay/actions/ActionPlaybackModel.h"

#include <utility>

#include "controller/bus/StateEvent.h"
#include "controller/bus/States.h"
#include "core/game/gameplay/actions/ActionEvent.h"
#include "core/game/gameplay/actions/ActionOwnerStrategy.h"
#include "core/game/gameplay/actions/ActionPlaybackEvent.h"
#include "core/game/gameplay/actions/PlaybackStateModel.h"
#include "core/game/gameplay/player/CurrentPlayer.h"
#include "core/game/match/MatchEvent.h"
#include "core/game/match/MatchModel.h"
#include "core/game/outside/GameScreen.h"
#include "core/game/replays/ReplayStrategy.h"

namespace client {

INJECTABLE(ActionPlaybackModel)

namespace {

constexpr double DELAY_BEFORE_OPPONENT = 0.25;
constexpr double DELAY_BEFORE_PLAYER = 0.3;  // also in a replay
constexpr double NEXT_FRAME = 0.001;

}  // namespace

void ActionPlaybackModel::postConstruct() {
    isDisplayed_ = screen_->inGame();
    listen(StateEvent::SWITCH_STATE, &ActionPlaybackModel::onSwitch);
    listen(StateEvent::DISPLAYED, &ActionPlaybackModel::onDisplayed);
    listen(MatchEvent::RESET, &ActionPlaybackModel::drop);
    listen(ActionEvent::DISPLAY_COMPLETE, &ActionPlaybackModel::onComplete);
    listen(ActionEvent::DISPLAY_SKIPPED, &ActionPlaybackModel::onSkipped);
}

void ActionPlaybackModel::playActions(const std::vector<Action>& actions) {
    state_->setPlaying(false);
    actions_.assign(actions.begin(), actions.end());
    hasActions_ = true;
    tryStart();
}

void ActionPlaybackModel::tryStart() {
    // Runs when actions arrive and when a state is displayed, so whichever comes last starts the
    // playback.
    if (state_->playing() || !hasActions_ || !isDisplayed_) return;
    state_->setPlaying(true);
    send(ActionPlaybackEvent::UPDATE);
    const bool isOpponent = match_->currentTurn() != player_->id() && !replay_->isReplay();
    restart(isOpponent ? DELAY_BEFORE_OPPONENT : DELAY_BEFORE_PLAYER, &ActionPlaybackModel::next);
}

void ActionPlaybackModel::next() {
    // Loops instead of recursing: an action skipped while PLAYBACK is still being sent sets
    // wasSkipped_, and the next one follows once that send returns. Three such skips in a row are
    // three rounds here, not three nested calls.
    do {
        wasSkipped_ = false;
        if (actions_.empty()) return end();
        current_ = actions_.front();
        actions_.pop_front();
        state_->setPlayingUserTurn(owner_->get(current_));
        isBeginning_ = true;
        // Sends a copy, because a handler may clear current_ while the send is running.
        send(ActionEvent::PLAYBACK, Action(current_));
        isBeginning_ = false;
    } while (wasSkipped_);
}

void ActionPlaybackModel::onComplete(const Action& action) {
    // A late or repeated report, for an action that isn't the current one, must not advance the
    // queue.
    if (!current_ || action != current_) return;
    current_ = nullptr;
    restart(NEXT_FRAME, &ActionPlaybackModel::next);
}

void ActionPlaybackModel::onSkipped(const Action& action) {
    if (!current_ || action != current_) return;
    current_ = nullptr;
    // A step that is over before it has begun for all who listen lets them finish first.
    wasSkipped_ = true;
    // Once the send is over the loop in next has ended, so a later skip has to move on from here.
    if (!isBeginning_) next();
}

void ActionPlaybackModel::end() {
    if (!state_->playing()) return;
    hasActions_ = false;
    state_->setPlaying(false);
    send(ActionPlaybackEvent::UPDATE);
}

void ActionPlaybackModel::pause() {
    if (state_->playing()) state_->setPaused(true);
}

void ActionPlaybackModel::unpause() {
    if (state_->playing()) state_->setPaused(false);
}

void ActionPlaybackModel::drop() {
    // The timer may still hold a start or a step, which would otherwise run next after the drop.
    cancel(&ActionPlaybackModel::next);
    actions_.clear();
    hasActions_ = false;
    current_ = nullptr;
    // Also ends the loop in next when the drop comes from inside its send.
    wasSkipped_ = false;
    state_->setPlaying(false);
}

void ActionPlaybackModel::cancel() {
    drop();
    send(ActionPlaybackEvent::CANCEL);
}

void ActionPlaybackModel::onDisplayed(const StateChange& change) {
    if (change.state == States::GAME) isDisplayed_ = true;
    tryStart();
}

void ActionPlaybackModel::onSwitch(const StateChange& change) {
    if (change.state == States::GAME) return;
    drop();
    isDisplayed_ = false;
}

}  // namespace client

/*
 * Plays a list of actions one at a time. playActions stores the list and tryStart begins once the
 * match is displayed; next then announces the front action with PLAYBACK and waits until
 * DISPLAY_COMPLETE or DISPLAY_SKIPPED names that same action. When the list runs out, end clears
 * the playing state and sends UPDATE, while drop stops everything without that event.
 */
#include "rules/actions/ActionPlaybackModel.h"

#include <utility>

#include "rules/actions/ActionEvent.h"
#include "rules/actions/ActionOwnerStrategy.h"
#include "rules/actions/ActionPlaybackEvent.h"
#include "rules/actions/PlaybackStateModel.h"
#include "rules/match/CurrentPlayer.h"
#include "rules/match/MatchEvent.h"
#include "rules/match/MatchModel.h"
#include "rules/match/ReplayStrategy.h"
#include "rules/outside/GameScreen.h"

namespace quill {

INJECTABLE(ActionPlaybackModel)

namespace {

constexpr double DELAY_BEFORE_OPPONENT = 0.25;
constexpr double DELAY_BEFORE_PLAYER = 0.3;  // also in a replay
constexpr double NEXT_FRAME = 0.001;

}  // namespace

void ActionPlaybackModel::postConstruct() {
    isDisplayed_ = screen_->inGame();
    listen(GameScreenEvent::SHOWN, &ActionPlaybackModel::onShown);
    listen(GameScreenEvent::LEFT, &ActionPlaybackModel::onLeft);
    listen(MatchEvent::RESET, &ActionPlaybackModel::drop);
    listen(ActionEvent::DISPLAY_COMPLETE, &ActionPlaybackModel::onComplete);
    listen(ActionEvent::DISPLAY_SKIPPED, &ActionPlaybackModel::onSkipped);
}

void ActionPlaybackModel::playActions(const std::vector<Action>& actions) {
    // Without this tryStart would return at once when an older list is still playing. It also
    // lifts a pause.
    state_->setPlaying(false);
    actions_.assign(actions.begin(), actions.end());
    hasActions_ = true;
    tryStart();
}

void ActionPlaybackModel::tryStart() {
    if (state_->playing() || !hasActions_ || !isDisplayed_) return;
    state_->setPlaying(true);
    send(ActionPlaybackEvent::UPDATE);
    // In a replay the turn of either player starts after 0.3, in a live match the opponent's after
    // 0.25.
    const bool isOpponent = match_->currentTurn() != player_->id() && !replay_->isReplay();
    restart(isOpponent ? DELAY_BEFORE_OPPONENT : DELAY_BEFORE_PLAYER, &ActionPlaybackModel::next);
}

void ActionPlaybackModel::next() {
    do {
        wasSkipped_ = false;
        if (actions_.empty()) return end();
        current_ = actions_.front();
        actions_.pop_front();
        state_->setPlayingUserTurn(owner_->get(current_));
        isBeginning_ = true;
        // A copy goes out, because a listener that answers during the send sets current_ to null.
        send(ActionEvent::PLAYBACK, Action(current_));
        isBeginning_ = false;
    } while (wasSkipped_);
}

void ActionPlaybackModel::onComplete(const Action& action) {
    // Reports about a step that is no longer current are ignored, so a late one can't advance the
    // list twice.
    if (!current_ || action != current_) return;
    current_ = nullptr;
    restart(NEXT_FRAME, &ActionPlaybackModel::next);
}

void ActionPlaybackModel::onSkipped(const Action& action) {
    if (!current_ || action != current_) return;
    current_ = nullptr;
    // A step that is over before it has begun for all who listen lets them finish first.
    wasSkipped_ = true;
    // During the announcement the loop in next goes on by itself, so a run of skipped steps
    // doesn't nest calls. Later nothing loops any more and next has to be called.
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
    // A step already scheduled would otherwise still run after the list is cleared.
    cancel(&ActionPlaybackModel::next);
    actions_.clear();
    hasActions_ = false;
    current_ = nullptr;
    wasSkipped_ = false;
    state_->setPlaying(false);
}

void ActionPlaybackModel::cancel() {
    drop();
    send(ActionPlaybackEvent::CANCEL);
}

void ActionPlaybackModel::onShown() {
    isDisplayed_ = true;
    tryStart();
}

void ActionPlaybackModel::onLeft() {
    drop();
    isDisplayed_ = false;
}

}  // namespace quill

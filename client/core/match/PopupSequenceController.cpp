#include "client/core/match/PopupSequenceController.h"

#include <algorithm>

#include "client/controller/StateEvent.h"
#include "client/controller/TapPause.h"
#include "client/controller/WindowController.h"
#include "client/core/match/MatchActivity.h"
#include "client/core/match/MatchListModel.h"
#include "client/core/match/MatchResultEvent.h"
#include "client/framework/identity/UserEvent.h"
#include "platform/tween/NextFrame.h"
#include "rules/state/actions/ActionPlaybackEvent.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/outside/GameScreen.h"

namespace quill {

INJECTABLE(PopupSequenceController)

const std::vector<std::string> PopupSequenceController::RESULTS = {
    Windows::END_OF_GAME,         Windows::NEW_CARDS,      Windows::NEW_PACK,
    Windows::FACTION_UNLOCKED,    Windows::NEW_RANK,       Windows::CASTLE_EARNED,
    Windows::QUEST_COMPLETE,      Windows::DRAFT_COMPLETE, Windows::DRAFT_MATCH,
    Windows::POINTS_EARNED,       Windows::SILVER_EARNED,  Windows::END_OF_SEASON,
    Windows::END_OF_SEASON_DECKS, Windows::NEW_SEASON,     Windows::SHARDS_EARNED};

void PopupSequenceController::postConstruct() {
    listen(UserEvent::CHANGED, &PopupSequenceController::forget);
    listen(UserEvent::CLEAR, &PopupSequenceController::forget);
    listen(MatchEvent::RESET, &PopupSequenceController::reset);
    listen(ActionPlaybackEvent::UPDATE, &PopupSequenceController::continueDisplay);
    listen(WindowEvent::WAS_HIDDEN, &PopupSequenceController::continueDisplay);
    // What came during a match that was left.
    listen(StateEvent::DISPLAYED, &PopupSequenceController::continueDisplay);
}

void PopupSequenceController::start(const std::string& matchId) {
    match_ = matchId;
    after(platform::NEXT_FRAME, &PopupSequenceController::showNext);
}

/// A match that was only loaded anew is as over as before.
void PopupSequenceController::reset() {
    if (current_->currentId() != match_) match_.clear();
}

void PopupSequenceController::continueDisplay() { after(0.32, &PopupSequenceController::showNext); }

bool PopupSequenceController::isHeldBack() const {
    const auto isShown = [&](const std::string& name) { return windows_->isShown(name); };
    // Nobody wants to see what a match has brought before its end.
    return list_->isLeadingBack() || isShown(Windows::ALERT_DIALOG) ||
           isShown(Windows::CONFIRM_DIALOG) || isShown(Windows::SYNCING) ||
           std::ranges::any_of(RESULTS, isShown);
}

bool PopupSequenceController::waitToDisplay() const {
    const bool isPlaying = match_.empty() || activity_->isTurnPassing() || !activity_->isOver();
    return (screen_->inGame() && isPlaying) || !pending_.empty() || isHeldBack();
}

void PopupSequenceController::show(PostMatchPopup kind, std::function<void()> popup) {
    if (!waitToDisplay()) return open(popup);
    pending_[kind].push_back(std::move(popup));
}

void PopupSequenceController::showNext() {
    if (screen_->inGame() && (activity_->isTurnPassing() || match_.empty())) return;
    if (isHeldBack()) return;
    cancel(&PopupSequenceController::showNext);
    if (!pending_.empty()) {
        const auto first = pending_.begin();
        const auto popup = first->second.front();
        first->second.pop_front();
        if (first->second.empty()) pending_.erase(first);
        return open(popup);
    }
    if (!std::exchange(match_, {}).empty()) send(MatchResultEvent::SHOWN);
}

void PopupSequenceController::open(const std::function<void()>& popup) {
    pause_->begin();
    popup();
}

}  // namespace quill

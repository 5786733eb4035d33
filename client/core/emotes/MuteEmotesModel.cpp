/*
 * Remembers opponents in a set that isn't tied to a match, so a mute still holds when the same
 * opponent returns in a later one.
 */
#include "client/core/emotes/MuteEmotesModel.h"

#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

INJECTABLE(MuteEmotesModel)

bool MuteEmotesModel::showMuteToggle() const {
    return match_->current() && !match_->current()->isSinglePlayer;
}

std::string MuteEmotesModel::opponent() const {
    // Needs a current match; isMuted and toggle check showMuteToggle first.
    return match_->current()->getOpponent(player_->id());
}

bool MuteEmotesModel::isMuted() const { return showMuteToggle() && muted_.contains(opponent()); }

void MuteEmotesModel::toggle() {
    if (!showMuteToggle()) return;
    if (!muted_.insert(opponent()).second) muted_.erase(opponent());
}

}  // namespace quill

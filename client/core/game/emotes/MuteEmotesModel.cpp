/*
 * Keeps the ids of muted opponents in a set. showMuteToggle guards the other methods, since
 * opponent() needs a current match to ask.
 */
#include "core/game/emotes/MuteEmotesModel.h"

#include "core/game/emotes/EmoteModel.h"
#include "core/game/gameplay/player/CurrentPlayer.h"
#include "core/game/match/Match.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(MuteEmotesModel)

bool MuteEmotesModel::showMuteToggle() const {
    return match_->current() && !match_->current()->isSinglePlayer;
}

std::string MuteEmotesModel::opponent() const {
    return match_->current()->getOpponent(player_->id());
}

bool MuteEmotesModel::isMuted() const { return showMuteToggle() && muted_.contains(opponent()); }

void MuteEmotesModel::toggle() {
    if (!showMuteToggle()) return;
    // insert reports false for an id that is already there, and then it's taken out, so two calls
    // cancel out.
    if (!muted_.insert(opponent()).second) muted_.erase(opponent());
    send(UPDATE_EMOTE_MUTE);
}

}  // namespace client

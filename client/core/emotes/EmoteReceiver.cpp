/*
 * Passes the opponent's emotes from the socket to the display. An emote for another match, from
 * another sender or from a muted opponent is dropped.
 */
#include "client/core/emotes/EmoteReceiver.h"

#include "client/core/emotes/DisplayEmote.h"
#include "client/core/emotes/MuteEmotesModel.h"
#include "client/framework/sockets/SocketService.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/outside/GameScreen.h"

namespace quill {

INJECTABLE(EmoteReceiver)

void EmoteReceiver::postConstruct() { socket_->addListener(life_, this, &EmoteReceiver::onEmote); }

void EmoteReceiver::onEmote(const wire::EnemyEmote& emote) {
    // This also settles that there is a current match, which the opponent lookup below
    // dereferences.
    const bool isHere =
        screen_->inGame() && match_->current() && emote.matchId == match_->currentId();
    if (!isHere) return;
    if (mute_->isMuted() || emote.from != match_->current()->getOpponent(player_->id())) return;
    display_->execute(emote.from, emote.emoteId, emote.instanceId);
}

}  // namespace quill

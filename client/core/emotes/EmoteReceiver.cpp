#include "client/core/emotes/EmoteReceiver.h"

#include "base/Received.h"
#include "client/core/emotes/DisplayEmote.h"
#include "client/core/emotes/MuteEmotesModel.h"
#include "client/framework/sockets/SocketService.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/outside/GameScreen.h"

namespace quill {

INJECTABLE(EmoteReceiver)

void EmoteReceiver::postConstruct() {
    socket_->addListener("enemyEmote", life_, this, &EmoteReceiver::onEmote);
}

void EmoteReceiver::onEmote(const platform::Message& message) {
    const Received emote(message);
    const bool isHere =
        screen_->inGame() && match_->current() && emote.text("matchId") == match_->currentId();
    if (!isHere) return;
    const std::string from = emote.text("from");
    if (mute_->isMuted() || from != match_->current()->getOpponent(player_->id())) return;
    display_->execute(from, emote.text("emoteId"), emote.text("instanceId"));
}

}  // namespace quill

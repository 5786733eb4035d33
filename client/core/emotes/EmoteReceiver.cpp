#include "client/core/emotes/EmoteReceiver.h"

#include "base/ServerLoaded.h"
#include "client/core/emotes/DisplayEmote.h"
#include "client/core/emotes/MuteEmotesModel.h"
#include "client/framework/sockets/SocketService.h"
#include "platform/data/Json.h"
#include "rules/match/CurrentPlayer.h"
#include "rules/match/Match.h"
#include "rules/match/MatchModel.h"
#include "rules/outside/GameScreen.h"

namespace quill {

INJECTABLE(EmoteReceiver)

void EmoteReceiver::postConstruct() {
    socket_->addListener("enemyEmote", life_, this, &EmoteReceiver::onEmote);
}

void EmoteReceiver::onEmote(const platform::Message& message) {
    const auto text = [&](const char* key) { return toPlainText(platform::member(*message, key)); };
    if (!screen_->inGame() || !match_->current() || text("matchId") != match_->currentId()) return;
    const std::string from = text("from");
    if (mute_->isMuted() || from != match_->current()->getOpponent(player_->id())) return;
    display_->execute(from, text("emoteId"), text("instanceId"));
}

}  // namespace quill

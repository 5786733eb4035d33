/*
 * Hears the socket's "enemyEmote" messages and hands on to DisplayEmote those that belong on the
 * screen. A message gets through only during the game, for the current match, from its opponent
 * and while emotes aren't muted.
 */
#include "core/game/emotes/EmoteReceiver.h"

#include "core/game/emotes/DisplayEmote.h"
#include "core/game/emotes/MuteEmotesModel.h"
#include "core/game/gameplay/player/CurrentPlayer.h"
#include "core/game/match/Match.h"
#include "core/game/match/MatchModel.h"
#include "core/game/outside/GameScreen.h"
#include "framework/remote/socket/SocketService.h"
#include "framework/util/ServerLoaded.h"
#include "platform/data/Json.h"

namespace client {

INJECTABLE(EmoteReceiver)

void EmoteReceiver::postConstruct() {
    socket_->addListener("enemyEmote", life_, this, &EmoteReceiver::onEmote);
}

void EmoteReceiver::onEmote(const platform::Message& message) {
    const auto text = [&](const char* key) { return toPlainText(platform::member(*message, key)); };
    // This line has to come first, because the next one calls getOpponent on the current match.
    if (!screen_->inGame() || !match_->current() || text("matchId") != match_->currentId()) return;
    const std::string from = text("from");
    if (mute_->isMuted() || from != match_->current()->getOpponent(player_->id())) return;
    display_->execute(from, text("emoteId"), text("instanceId"));
}

}  // namespace client

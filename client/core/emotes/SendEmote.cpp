/*
 * Says an emote for the player: it picks a speaker if the emote is silly, tells the server unless
 * the match is single-player, and shows the emote here without waiting for an answer.
 */
#include "client/core/emotes/SendEmote.h"

#include "base/ServerLoaded.h"
#include "client/core/emotes/DisplayEmote.h"
#include "client/core/emotes/EmoteModel.h"
#include "platform/data/Json.h"
#include "platform/data/Random.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/UnitInstance.h"

namespace quill {

INJECTABLE(SendEmote)

void SendEmote::execute(const std::string& emoteId) {
    if (!match_->current()) return;
    // Empty for the other emotes, and for a silly one that no unit can say; DisplayEmote then lets
    // the castle speak.
    const std::string speaker = emoteId == EmoteModel::SILLY ? pickSpeaker() : std::string();
    if (!match_->current()->isSinglePlayer) {
        tell(wire::SendEmote{match_->currentId(), emoteId, speaker});
    }
    display_->execute(player_->id(), emoteId, speaker);
}

std::string SendEmote::pickSpeaker() {
    std::vector<std::string> speakers;
    for (const auto& unit : match_->getUnits()) {
        const bool speaks = unit->owner() == player_->id() && !display_->idleLine(unit).empty();
        if (speaks) speakers.push_back(unit->id());
    }
    // Nobody speaks twice running, if there is a choice.
    if (speakers.size() > 1) std::erase(speakers, lastSpeaker_);
    if (speakers.empty()) return {};
    // If a and b can speak and a was last, only b is left to draw; a alone speaks again.
    return lastSpeaker_ = speakers[random_->below(speakers.size())];
}

}  // namespace quill

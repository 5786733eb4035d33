/*
 * Carries emotes both ways in a match. SendEmote picks who speaks, tells the server unless the
 * match is single-player, and shows the emote here; EmoteReceiver takes the opponent's and drops
 * them while they are muted. Both end in DisplayEmote, which finds the speaking piece and its
 * words and hands them to the speech bubbles.
 */
#include "client/core/emotes/Emotes.h"

#include "client/core/emotes/SpeechBubbles.h"
#include "client/framework/sockets/SocketService.h"
#include "platform/data/Random.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(DisplayEmote)
INJECTABLE(SpeechBubbles)
INJECTABLE(SendEmote)
INJECTABLE(MuteEmotesModel)
INJECTABLE(EmoteReceiver)

std::string DisplayEmote::idleLine(const Piece& piece) const {
    return localeText("dialog.idle." + piece->name() + ".1");
}

void DisplayEmote::execute(std::string_view owner, const std::string& emoteId,
                           std::string_view instanceId) {
    // A silly emote without an instance id falls to the castle, with the words under
    // "emote.text.__silly".
    const bool isUnit = emoteId == EmoteModel::SILLY && !instanceId.empty();
    const Piece speaker =
        isUnit ? match_->getExistingCombatObject(instanceId) : castles_->findByOwner(owner);
    if (!speaker) return;
    const std::string words = isUnit ? idleLine(speaker) : localeText("emote.text." + emoteId);
    if (!words.empty()) bubbles_->show(speaker, words);
}

void SendEmote::execute(const std::string& emoteId) {
    if (!match_->current()) return;
    // Chosen once, before sending, so that the message and the display here name the same unit.
    const std::string speaker = emoteId == EmoteModel::SILLY ? pickSpeaker() : std::string();
    if (!match_->current()->isSinglePlayer) {
        tell(wire::SendEmote{match_->currentId(), emoteId, speaker});
    }
    display_->execute(player_->id(), emoteId, speaker);
}

std::string SendEmote::pickSpeaker() {
    std::vector<std::string> speakers;
    for (const auto& unit : match_->getUnits()) {
        // A unit without an idle line is left out, since DisplayEmote would show nothing for it.
        const bool speaks = unit->owner() == player_->id() && !display_->idleLine(unit).empty();
        if (speaks) speakers.push_back(unit->id());
    }
    // Nobody speaks twice running, if there is a choice.
    if (speakers.size() > 1) std::erase(speakers, lastSpeaker_);
    // Leaves lastSpeaker_ as it was, and keeps the random pick from choosing among none.
    if (speakers.empty()) return {};
    return lastSpeaker_ = speakers[random_->below(speakers.size())];
}

bool MuteEmotesModel::showMuteToggle() const {
    return match_->current() && !match_->current()->isSinglePlayer;
}

std::string MuteEmotesModel::opponent() const {
    return match_->current()->getOpponent(player_->id());
}

// The toggle check comes first because opponent() dereferences the current match.
bool MuteEmotesModel::isMuted() const { return showMuteToggle() && muted_.contains(opponent()); }

void MuteEmotesModel::toggle() {
    if (!showMuteToggle()) return;
    // insert reports false for an opponent who is already in the set, so a second toggle takes
    // them out again.
    if (!muted_.insert(opponent()).second) muted_.erase(opponent());
}

void EmoteReceiver::postConstruct() { socket_->addListener(life_, this, &EmoteReceiver::onEmote); }

void EmoteReceiver::onEmote(const wire::EnemyEmote& emote) {
    if (!isForMatch(emote) || mute_->isMuted()) return;
    if (emote.from == match_->current()->getOpponent(player_->id())) {
        display_->execute(emote.from, emote.emoteId, emote.instanceId);
    }
}

}  // namespace quill

/*
 * Turns an emote into a speech bubble: it finds the piece that speaks, looks up its words and
 * shows them. Without a piece or without words, nothing appears.
 */
#include "client/core/emotes/DisplayEmote.h"

#include "client/core/emotes/EmoteModel.h"
#include "client/core/emotes/SpeechBubbles.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(DisplayEmote)
INJECTABLE(SpeechBubbles)

std::string DisplayEmote::idleLine(const Piece& piece) const {
    // A piece named "archer" has its words under "dialog.idle.archer.1".
    return localeText("dialog.idle." + piece->name() + ".1");
}

void DisplayEmote::execute(std::string_view owner, const std::string& emoteId,
                           std::string_view instanceId) {
    // A silly emote without an instance id falls to the owner's castle, with the words under
    // "emote.text.__silly".
    const bool isUnit = emoteId == EmoteModel::SILLY && !instanceId.empty();
    const Piece speaker =
        isUnit ? match_->getExistingCombatObject(instanceId) : castles_->findByOwner(owner);
    if (!speaker) return;
    const std::string words = isUnit ? idleLine(speaker) : localeText("emote.text." + emoteId);
    if (!words.empty()) bubbles_->show(speaker, words);
}

}  // namespace quill

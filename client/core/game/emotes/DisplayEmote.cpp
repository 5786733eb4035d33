/*
 * Turns an emote into a speech bubble over a piece. The speaker is either a single unit with its
 * own idle line or the piece that castles_ finds for the owner, with the text of the emote.
 * Without a speaker or words nothing is shown.
 */
#include "core/game/emotes/DisplayEmote.h"

#include "core/game/emotes/EmoteModel.h"
#include "core/game/emotes/SpeechBubbles.h"
#include "core/game/gameplay/map_objects/GetMainBase.h"
#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(DisplayEmote)
INJECTABLE(SpeechBubbles)

std::string DisplayEmote::idleLine(const Piece& piece) const {
    return localeText("dialog.idle." + piece->name() + ".1");
}

void DisplayEmote::execute(std::string_view owner, const std::string& emoteId,
                           std::string_view instanceId) {
    // A silly emote without an instance id is spoken like the others, by the owner's castle.
    const bool isUnit = emoteId == EmoteModel::SILLY && !instanceId.empty();
    const Piece speaker =
        isUnit ? match_->getExistingCombatObject(instanceId) : castles_->findByOwner(owner);
    if (!speaker) return;
    const std::string words = isUnit ? idleLine(speaker) : localeText("emote.text." + emoteId);
    if (!words.empty()) bubbles_->show(speaker, words);
}

}  // namespace client

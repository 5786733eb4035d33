#pragma once

#include <string>
#include <string_view>

#include "client/controller/BusDispatcher.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class GetMainBase;
class MatchModel;
class SpeechBubbles;

/// Lets a player's castle say an emote, or one of their units something silly.
class DisplayEmote : public BusDispatcher {
public:
    void execute(std::string_view owner, const std::string& emoteId, std::string_view instanceId);
    /// What the piece says when it is asked; empty for one that has nothing to say.
    std::string idleLine(const Piece& piece) const;

private:
    Inject<GetMainBase> castles_;
    Inject<MatchModel> match_;
    Inject<SpeechBubbles> bubbles_;
};

}  // namespace quill

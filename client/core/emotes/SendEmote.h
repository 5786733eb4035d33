#pragma once

#include <string>

#include "client/core/match/MatchTalk.h"

namespace platform {
class Random;
}

namespace quill {

class DisplayEmote;

/// Says an emote for the player here, to themselves and to their opponent.
class SendEmote : public MatchTalk {
public:
    void execute(const std::string& emoteId);

private:
    /// Empty when none of the player's units has anything silly to say.
    std::string pickSpeaker();

    Inject<DisplayEmote> display_;
    Inject<platform::Random> random_;
    std::string lastSpeaker_;
};

}  // namespace quill

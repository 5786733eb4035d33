#pragma once

#include <array>
#include <set>
#include <string>
#include <string_view>

#include "base/Inject.h"
#include "client/controller/BusDispatcher.h"
#include "client/core/match/MatchTalk.h"
#include "rules/state/pieces/Piece.h"

namespace platform {
class Random;
}

namespace quill {

class CurrentPlayer;
class GetMainBase;
class MatchModel;
class SpeechBubbles;

/// What players may say to each other in a match; "emote.text." and the id make the key of its
/// words.
struct EmoteModel {
    /// One of the player's own units speaks.
    static constexpr std::string_view SILLY = "__silly";
    static constexpr std::array<std::string_view, 7> EMOTES = {
        "greetings", "taunt", "snob", "respect", "oops", "dishonor", SILLY};
};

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

/// Whom the player here doesn't want to hear, as long as the program runs.
class MuteEmotesModel {
public:
    /// Whether there is anybody who could be muted: the computer says nothing.
    bool showMuteToggle() const;
    bool isMuted() const;
    void toggle();

private:
    std::string opponent() const;

    Inject<CurrentPlayer> player_;
    Inject<MatchModel> match_;
    std::set<std::string> muted_;
};

/// Shows what the opponent says, unless the player here has had enough of it.
class EmoteReceiver : public MatchTalk {
public:
    void postConstruct();

private:
    void onEmote(const wire::EnemyEmote& emote);

    Inject<DisplayEmote> display_;
    Inject<MuteEmotesModel> mute_;
};

}  // namespace quill

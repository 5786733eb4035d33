#pragma once

#include "client/core/match/MatchTalk.h"

namespace quill {

class DisplayEmote;
class GameScreen;
class MuteEmotesModel;

/// Shows what the opponent says, unless the player here has had enough of it.
class EmoteReceiver : public MatchTalk {
public:
    void postConstruct();

private:
    void onEmote(const wire::EnemyEmote& emote);

    Inject<DisplayEmote> display_;
    Inject<GameScreen> screen_;
    Inject<MuteEmotesModel> mute_;
};

}  // namespace quill

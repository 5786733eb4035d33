#pragma once

#include <set>
#include <string>

#include "base/Inject.h"

namespace quill {

class CurrentPlayer;
class MatchModel;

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

}  // namespace quill

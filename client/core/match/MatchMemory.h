#pragma once

#include <string>

#include "base/Inject.h"
#include "base/TextMap.h"

namespace quill {

class MatchModel;

/// What the client, unlike the rules, has to know of the match on screen.
struct MatchNotes {
    bool isQuestComplete = false;  // which the start screen shows
    bool isGivenUp = false;        // also by the server, for who has gone
    // In the earlier lessons.
    bool isCastleIntroduced = false;
    TextMap<int> hints;  // how often each was given
};

/// Keeps the notes until another match is loaded.
class MatchMemory {
public:
    MatchNotes& notes();

private:
    Inject<MatchModel> match_;
    std::string guid_;
    MatchNotes notes_;
};

}  // namespace quill

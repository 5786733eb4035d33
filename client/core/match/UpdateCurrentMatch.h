#pragma once

#include <deque>

#include "client/controller/BusDispatcher.h"
#include "client/core/match/LoadMatch.h"

namespace quill {

class ActionPlaybackModel;
class ChangeCombatObjects;
class MatchModel;

/// Loads the match on screen anew. Who asks meanwhile waits.
class UpdateCurrentMatch : public BusDispatcher {
public:
    using Loaded = std::function<void(const MatchDataSet& set)>;

    /// `loaded` comes when the board shows the new state, or when there is none.
    void load(const std::string& matchId, const std::string& serverName, Loaded loaded);

private:
    struct Entry {
        std::string matchId;
        std::string serverName;
        Loaded loaded;
    };

    void next();
    Chain<> reload(Entry entry);

    Inject<ActionPlaybackModel> playback_;
    Inject<ChangeCombatObjects> board_;
    Inject<LoadMatch> loader_;
    Inject<MatchModel> match_;
    std::deque<Entry> waiting_;
    bool isRunning_ = false;
};

}  // namespace quill

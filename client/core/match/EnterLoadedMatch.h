#pragma once

#include "client/core/match/MatchTalk.h"
#include "rules/state/match/MatchDataSet.h"

namespace quill {

class ActionPlaybackModel;
class AnalyticsController;
class EnterGameScene;
class MatchController;
class MatchListModel;
class MatchLoadingModel;
class WindowController;

/// Brings a loaded match onto the screen, from whatever is shown now, and begins it.
class EnterLoadedMatch : public MatchTalk {
public:
    void execute(const MatchDataSet& set);

private:
    Chain<> enter(MatchDataSet set);
    void end();

    Inject<ActionPlaybackModel> playback_;
    Inject<AnalyticsController> analytics_;
    Inject<EnterGameScene> scene_;
    Inject<MatchController> controller_;
    Inject<MatchListModel> list_;
    Inject<MatchLoadingModel> loading_;
    Inject<WindowController> windows_;
};

}  // namespace quill

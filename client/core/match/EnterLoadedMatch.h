#pragma once

#include "client/controller/BusDispatcher.h"

namespace quill {

class ActionPlaybackModel;
class AnalyticsController;
class ChangeCombatObjects;
class CurrentPlayer;
class EnterGameScene;
class GameServer;
class IsTutorialStrategy;
class Match;
class MatchController;
class MatchListModel;
class MatchLoadingModel;
class MatchModel;
class MatchTransition;
class SocketService;
class StateController;
class VictoryManager;
class WindowController;
struct MatchDataSet;

/// Brings a loaded match onto the screen, from whatever is shown now.
class EnterLoadedMatch : public BusDispatcher {
public:
    void execute(const MatchDataSet& set);

private:
    Chain<> enter(std::shared_ptr<MatchDataSet> set);
    void begin();
    void tellServer(const Match& match);
    bool isLostPuzzle() const;
    void end();

    Inject<ActionPlaybackModel> playback_;
    Inject<AnalyticsController> analytics_;
    Inject<ChangeCombatObjects> board_;
    Inject<CurrentPlayer> player_;
    Inject<EnterGameScene> scene_;
    Inject<GameServer> server_;
    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchController> controller_;
    Inject<MatchListModel> list_;
    Inject<MatchLoadingModel> loading_;
    Inject<MatchModel> match_;
    Inject<MatchTransition> transition_;
    Inject<SocketService> socket_;
    Inject<StateController> states_;
    Inject<VictoryManager> victory_;
    Inject<WindowController> windows_;
};

}  // namespace quill

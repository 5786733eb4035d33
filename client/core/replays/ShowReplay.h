#pragma once

#include "client/controller/BusDispatcher.h"
#include "client/core/replays/Replay.h"
#include "platform/data/JsonFwd.h"

namespace quill {

class CMSSwitcher;
class ChangeCombatObjects;
class DialogPopupController;
class EnterGameScene;
class MatchLoadingModel;
class ReplayController;
class ReplayWatchedModel;
class SocketMetaGameRequestManager;
class WindowController;
struct MatchDataSet;

/// Loads a recorded match and shows it from its beginning on. One at a time.
class ShowReplay : public BusDispatcher {
public:
    void postConstruct();
    void execute(const Replay& replay);

private:
    void onDocument(const platform::Message& message);
    Chain<> show(Replay replay);
    Chain<> fetch(std::string matchId);
    Chain<bool> loadContent(std::string version);
    void end();

    Inject<CMSSwitcher> content_;
    Inject<ChangeCombatObjects> board_;
    Inject<CurrentReplayModel> current_;
    Inject<DialogPopupController> dialogs_;
    Inject<EnterGameScene> scene_;
    Inject<MatchLoadingModel> loading_;
    Inject<ReplayController> controller_;
    Inject<ReplayWatchedModel> watched_;
    Inject<SocketMetaGameRequestManager> requests_;
    Inject<WindowController> windows_;
    std::string wanted_;          // the id of the match that is being fetched
    platform::Message document_;  // what the server keeps of it
};

}  // namespace quill

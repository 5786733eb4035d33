#pragma once

#include <optional>

#include "client/controller/BusDispatcher.h"
#include "client/core/replays/Replays.h"

namespace quill {

class CMSSwitcher;
class DialogPopupController;
class EnterGameScene;
class MatchLoadingModel;
class ReplayController;
class SocketMetaGameRequestManager;
class WindowController;

/// Loads a recorded match and shows it from its beginning on. One at a time.
class ShowReplay : public BusDispatcher {
public:
    void execute(const Replay& replay);

private:
    Chain<> show(Replay replay);
    /// None when it can't be had.
    Chain<std::optional<wire::RecordedMatch>> fetch(std::string matchId);
    void end();

    Inject<CMSSwitcher> content_;
    Inject<CurrentReplayModel> current_;
    Inject<DialogPopupController> dialogs_;
    Inject<EnterGameScene> scene_;
    Inject<MatchLoadingModel> loading_;
    Inject<ReplayController> controller_;
    Inject<SocketMetaGameRequestManager> meta_;
    Inject<WindowController> windows_;
};

}  // namespace quill

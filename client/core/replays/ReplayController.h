#pragma once

#include "base/BusListener.h"
#include "base/Chain.h"
#include "client/core/replays/Replays.h"
#include "platform/data/JsonFwd.h"

namespace quill {

class MatchController;
class MatchModel;
class RemoteActionDisplay;
class ReplayWatchedModel;
class TurnBegin;
class VictoryManager;
class WindowController;

/// Plays a recorded match by the actions of both players, and says at the end who has won.
class ReplayController : public BusListener {
public:
    void postConstruct();
    /// Of the match that has just been loaded. `turns` are the records of its turns by number, from
    /// "0" on.
    void startReplay(const Replay& replay, json::object turns);

private:
    Chain<> play(Replay replay, json::object turns);
    Chain<> show(json::object action);
    void showEnd(const Replay& replay);
    void onShown();

    Inject<MatchController> controller_;
    Inject<MatchModel> match_;
    Inject<RemoteActionDisplay> display_;
    Inject<ReplayWatchedModel> watched_;
    Inject<TurnBegin> turns_;
    Inject<VictoryManager> victory_;
    Inject<WindowController> windows_;
    Done shown_;
};

}  // namespace quill

#pragma once

#include "controller/bus/BusListener.h"
#include "core/game/replays/live/Replay.h"
#include "framework/util/Chain.h"
#include "platform/data/JsonFwd.h"

namespace client {

class MatchController;
class MatchModel;
class RemoteActionDisplay;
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
    void loadChance(const json::object& turns);
    void showEnd(const Replay& replay);
    void onShown();

    Inject<MatchController> controller_;
    Inject<MatchModel> match_;
    Inject<RemoteActionDisplay> display_;
    Inject<TurnBegin> turns_;
    Inject<VictoryManager> victory_;
    Inject<WindowController> windows_;
    Done shown_;
};

}  // namespace client

#pragma once

#include "base/Inject.h"

namespace quill {

class GameActionAuthorizer;
class LessonLocks;
class MatchLoadingModel;
class MatchModel;
class PlaybackStateModel;
class QueueAction;
class RemoteActionDisplay;
class VictoryManager;

/// What goes on in the match on screen, for everybody who waits for the right moment.
class MatchActivity {
public:
    /// Whether both players have their starting hands and the first turn has come.
    bool hasBegun() const;
    /// Whether nothing happens and nothing waits, whoever wanted it.
    bool isResting() const;
    /// Whether the steps between two turns are being played.
    bool isTurnPassing() const;
    /// Whether somebody has won and everybody has seen it.
    bool isOver() const;
    /// Whether the player here has the turn and may still do something with it.
    bool mayOrder() const;
    /// The same for its end, for which a lesson may have other plans.
    bool mayEndTurn() const;

private:
    Inject<GameActionAuthorizer> authorizer_;
    Inject<LessonLocks> lesson_;
    Inject<MatchLoadingModel> loading_;
    Inject<MatchModel> match_;
    Inject<QueueAction> orders_;
    Inject<PlaybackStateModel> playback_;
    Inject<RemoteActionDisplay> opponent_;
    Inject<VictoryManager> victory_;
};

}  // namespace quill

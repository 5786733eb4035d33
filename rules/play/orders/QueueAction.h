#pragma once

#include "base/BusListener.h"
#include "rules/state/actions/IAction.h"

namespace quill {

class ActionQueue;
class ActionsValidation;
class MatchModel;
class MatchSounds;
class NuxRestrict;
class TurnBegin;
struct RefusedAction;

/// Lets the actions of the player here run one at a time, each as soon as the one before is over
/// and if the rules still allow it. One that is refused takes all others along.
class QueueAction : public BusListener {
public:
    void postConstruct();
    /// Whether anything is under way or waits.
    bool isPlaying() const;

    /// Goes on if nothing is in the way.
    void release();

private:
    void enqueue(const Action& action);
    void onOver(const Action& action);
    void forbid();
    void refuse(const RefusedAction& refused);
    void reset();

    Inject<ActionQueue> queue_;
    Inject<ActionsValidation> validation_;
    Inject<MatchModel> match_;
    Inject<MatchSounds> sounds_;
    Inject<NuxRestrict> restrict_;
    Inject<TurnBegin> turns_;
    Action current_;  // under way
};

}  // namespace quill

#pragma once

#include "base/BusListener.h"

namespace quill {

class CurrentPlayer;
class MatchModel;
class ResumeMatch;
class StateController;
struct StateChange;

/// Leads out of a match that is given up, can't go on or is over, and forgets it once another
/// screen is shown.
class ForceExitMatch : public BusListener {
public:
    void postConstruct();

private:
    void surrender();
    void exit();
    void onDisplayed(const StateChange& change);
    void onCancelled(const StateChange& change);

    Inject<CurrentPlayer> player_;
    Inject<MatchModel> match_;
    Inject<ResumeMatch> resume_;
    Inject<StateController> states_;
};

}  // namespace quill

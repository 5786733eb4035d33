#pragma once

#include <string>
#include <vector>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "rules/state/actions/IAction.h"

namespace quill {

class ActionPlaybackModel;
class ActionQueue;
class CurrentPlayer;
class GameScreen;
class GetMainBase;
class MatchModel;
class NuxModel;
class QueueAction;

/// Lets the turn pass, from the announcement to the tidied board.
class TurnBegin : public BusListener {
public:
    void postConstruct();
    /// Ends the turn of one player and begins that of the other.
    void switchFrom(const std::string& player);
    /// Begins the turn of the player who has it. That doesn't count as another turn when a match
    /// begins. Does nothing while a turn is beginning already.
    void execute(bool incrementTurn = true);
    bool isSwitching() const { return isSwitching_; }

private:
    Chain<> pass(bool incrementTurn);
    void announce();
    std::vector<Action> steps(const std::string& owner, bool incrementTurn) const;
    void end();
    void allowEnd();
    void reset();

    Inject<ActionPlaybackModel> playback_;
    Inject<ActionQueue> queue_;
    Inject<CurrentPlayer> player_;
    Inject<GameScreen> screen_;
    Inject<GetMainBase> mainBase_;
    Inject<MatchModel> match_;
    Inject<NuxModel> nux_;
    Inject<QueueAction> orders_;
    bool isSwitching_ = false;
};

}  // namespace quill

#pragma once

#include <deque>
#include <vector>

#include "base/BusListener.h"
#include "rules/actions/IAction.h"

namespace quill {

class ActionOwnerStrategy;
class CurrentPlayer;
class GameScreen;
class MatchModel;
class PlaybackStateModel;
class ReplayStrategy;

/// Plays the steps of a turn, one after the other, as soon as the match is on screen.
class ActionPlaybackModel : public BusListener {
public:
    void postConstruct();
    /// In place of what is being played.
    void playActions(const std::vector<Action>& actions);
    // While nothing is being played these do nothing.
    void pause();
    void unpause();
    /// Ends everything at once: another state of the match is about to come.
    void cancel();

private:
    using BusListener::cancel;

    void onShown();
    void onLeft();
    void onComplete(const Action& action);
    void onSkipped(const Action& action);
    void tryStart();
    void next();
    void drop();
    void end();

    Inject<ActionOwnerStrategy> owner_;
    Inject<CurrentPlayer> player_;
    Inject<GameScreen> screen_;
    Inject<MatchModel> match_;
    Inject<ReplayStrategy> replay_;
    Inject<PlaybackStateModel> state_;
    std::deque<Action> actions_;
    bool hasActions_ = false;  // also when the list is empty, which still begins and ends
    Action current_;
    bool isBeginning_ = false;  // `current_` is being announced
    bool wasSkipped_ = false;
    bool isDisplayed_ = false;
};

}  // namespace quill

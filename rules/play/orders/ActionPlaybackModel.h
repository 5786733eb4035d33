#pragma once

#include <vector>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "rules/state/actions/IAction.h"

namespace quill {

class ActionOwnerStrategy;
class CurrentPlayer;
class DoAction;
class GameScreen;
class MatchModel;
class PlaybackStateModel;
class PostActionsCleanup;
class ReplayStrategy;

/// Plays the steps of a turn, one after the other, as soon as the match is on screen, and has the
/// board tidied up.
class ActionPlaybackModel : public BusListener {
public:
    void postConstruct();
    /// To be run in the name of life().
    Chain<> play(std::vector<Action> steps);
    /// Ends when the steps are cancelled, and when the match is left or loaded anew.
    const platform::Lifetime& life() const { return playing_; }
    /// Ends everything at once: another state of the match is about to come.
    void cancel();

private:
    using BusListener::cancel;

    void onShown();
    void onLeft();
    void drop();

    Inject<ActionOwnerStrategy> owner_;
    Inject<CurrentPlayer> player_;
    Inject<DoAction> actions_;
    Inject<GameScreen> screen_;
    Inject<MatchModel> match_;
    Inject<PlaybackStateModel> state_;
    Inject<PostActionsCleanup> cleanup_;
    Inject<ReplayStrategy> replay_;
    platform::Lifetime playing_;
    bool isDisplayed_ = false;
    Done shown_;  // the steps wait for the screen
};

}  // namespace quill

#pragma once

#include "client/controller/BusDispatcher.h"

namespace quill {

class ChangeCombatObjects;
class MatchScreen;
class StateController;

/// Brings up the screen for the match that has just been loaded, a fresh one if it is there
/// already.
class EnterGameScene : public BusDispatcher {
public:
    void postConstruct();
    /// Over when all of its parts are there.
    Chain<> show();
    /// Null on any other screen.
    std::shared_ptr<MatchScreen> screen() const;

private:
    // The next time, whoever waits for it.
    void onDisplayed();
    void onLoaded();
    void onCancelled();
    void giveUp();

    Inject<ChangeCombatObjects> board_;
    Inject<StateController> states_;
    Done displayed_;
    Done loaded_;
};

}  // namespace quill

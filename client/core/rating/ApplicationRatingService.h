#pragma once

#include "base/BusListener.h"

namespace quill {

class ILocalStorage;
class IRatingPrompt;
struct StateChange;

/// Asks the player once to rate the game, on the start screen.
class ApplicationRatingService : public BusListener {
public:
    void postConstruct();

private:
    void onNewSession();
    void onDisplayed(const StateChange& change);
    void onSwitch(const StateChange& change);
    void check();

    Inject<ILocalStorage> storage_;
    Inject<IRatingPrompt> prompt_;
};

}  // namespace quill

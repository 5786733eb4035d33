#pragma once

#include <functional>

#include "base/BusListener.h"

namespace quill {

class AppPauseState;
class StateController;

/// Calls back once the application is awake and a screen is displayed with no load running.
class CallbackAfterLoads : public BusListener {
public:
    void execute(std::function<void()> callback);
    /// The same for what would cover the title: it waits for the next screen.
    void executeBehindTitle(std::function<void()> callback);
    bool isOnTitle() const;

private:
    void whenAwake(std::function<void()> callback);

    Inject<AppPauseState> pauseState_;
    Inject<StateController> states_;
};

}  // namespace quill

#pragma once

#include <functional>

#include "controller/bus/BusListener.h"

namespace client {

class AppPauseState;
class StateController;

/// Calls back once the application is awake and a screen is displayed with no load running.
class CallbackAfterLoads : public BusListener {
public:
    void execute(std::function<void()> callback);

private:
    void whenAwake(std::function<void()> callback);

    Inject<AppPauseState> pauseState_;
    Inject<StateController> states_;
};

}  // namespace client

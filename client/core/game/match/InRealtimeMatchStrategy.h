#pragma once

#include "framework/injector/Inject.h"

namespace client {

class MatchModel;
class StateController;

/// Whether a live match is being played on screen.
class InRealtimeMatchStrategy {
public:
    bool isActive() const;

private:
    Inject<MatchModel> match_;
    Inject<StateController> states_;
};

}  // namespace client

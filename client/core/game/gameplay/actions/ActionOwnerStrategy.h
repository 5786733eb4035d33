#pragma once

#include <string>

#include "core/game/gameplay/actions/IAction.h"
#include "framework/injector/Inject.h"

namespace client {

class MatchModel;

/// Whose action it is on screen.
class ActionOwnerStrategy {
public:
    /// Empty for the steps between two turns.
    std::string get(const Action& action) const;

private:
    Inject<MatchModel> match_;
};

}  // namespace client

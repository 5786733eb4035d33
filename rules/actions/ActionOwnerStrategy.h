#pragma once

#include <string>

#include "base/Inject.h"
#include "rules/actions/IAction.h"

namespace quill {

class MatchModel;

/// Whose action it is on screen.
class ActionOwnerStrategy {
public:
    /// Empty for the steps between two turns.
    std::string get(const Action& action) const;

private:
    Inject<MatchModel> match_;
};

}  // namespace quill

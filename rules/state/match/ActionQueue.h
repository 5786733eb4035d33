#pragma once

#include <vector>

#include "base/BusListener.h"
#include "rules/state/actions/IAction.h"

namespace quill {

class MatchModel;

/// What the player here wants done, the oldest first. The first one may be under way.
class ActionQueue : public BusListener {
public:
    void add(const Action& action);
    void remove(const Action& action);
    void reset();
    const std::vector<Action>& getAll() const { return actions_; }
    /// Null when nothing is left.
    Action getNext() const { return actions_.empty() ? nullptr : actions_.front(); }
    bool isSurrenderInProgress() const { return has("surrender"); }
    bool isEndTurnInProgress() const { return has("endTurn"); }

private:
    bool has(std::string_view type) const;

    Inject<MatchModel> match_;
    std::vector<Action> actions_;
};

}  // namespace quill

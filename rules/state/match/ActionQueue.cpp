/*
 * Holds the waiting actions in order of arrival and announces changes, so that listeners can read
 * the new list.
 */
#include "rules/state/match/ActionQueue.h"

#include <algorithm>

#include "rules/state/actions/BoardActions.h"
#include "rules/state/match/ActionQueueEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/CombatObjectEvent.h"

namespace quill {

INJECTABLE(ActionQueue)

void ActionQueue::add(const Action& action) {
    actions_.push_back(action);
    // Its figure shows that it waits.
    if (const std::string* actor = actingPiece(*action)) {
        send(CombatObjectEvent::UPDATE, match_->getCombatObject(*actor));
    }
    send(ActionQueueEvent::CHANGED);
}

void ActionQueue::remove(const Action& action) {
    // Removes every equal entry, and stays silent if there was none.
    if (std::erase(actions_, action) > 0) send(ActionQueueEvent::CHANGED);
}

void ActionQueue::reset() {
    actions_.clear();
    // Sent even if the list was empty before.
    send(ActionQueueEvent::CHANGED);
}

bool ActionQueue::has(std::string_view type) const {
    return std::ranges::any_of(actions_,
                               [&](const Action& action) { return action->type() == type; });
}

}  // namespace quill

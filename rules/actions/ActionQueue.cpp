/*
 * Keeps actions in the order they were added and sends CHANGED when the list changes.
 */
#include "rules/actions/ActionQueue.h"

#include <algorithm>

#include "rules/actions/ActionQueueEvent.h"
#include "rules/actions/BoardActions.h"
#include "rules/match/MatchModel.h"
#include "rules/pieces/CombatObjectEvent.h"

namespace quill {

INJECTABLE(ActionQueue)

void ActionQueue::add(const Action& action) {
    // Stored before the events go out, so that listeners already find it in the queue.
    actions_.push_back(action);
    // Its figure shows that it waits.
    if (const std::string* actor = actingPiece(*action)) {
        send(CombatObjectEvent::UPDATE, match_->getCombatObject(*actor));
    }
    send(ActionQueueEvent::CHANGED);
}

void ActionQueue::remove(const Action& action) {
    // Takes out every equal entry, and stays silent when there was none; reset sends its event
    // even for an empty queue.
    if (std::erase(actions_, action) > 0) send(ActionQueueEvent::CHANGED);
}

void ActionQueue::reset() {
    actions_.clear();
    send(ActionQueueEvent::CHANGED);
}

bool ActionQueue::has(std::string_view type) const {
    return std::ranges::any_of(actions_,
                               [&](const Action& action) { return action->type() == type; });
}

}  // namespace quill

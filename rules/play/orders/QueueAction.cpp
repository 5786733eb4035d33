/*
 * Runs queued actions one by one: enqueue() adds an action, release() checks the next one and
 * sends DO, and the event that its display is over leads to onOver(), which removes it and calls
 * release() again. The action under way is in current_ and stays in the queue until then. While a
 * turn switches nothing is started; TurnBegin calls release() afterwards.
 */
#include "rules/play/orders/QueueAction.h"

#include "rules/play/orders/ActionsValidation.h"
#include "rules/play/orders/TurnBegin.h"
#include "rules/play/show/MatchSounds.h"
#include "rules/play/tutorial/NuxEvent.h"
#include "rules/play/tutorial/NuxRestrict.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/BoardActions.h"
#include "rules/state/match/ActionQueue.h"
#include "rules/state/match/ActionQueueEvent.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/CombatObjectEvent.h"

namespace quill {

INJECTABLE(QueueAction)

void QueueAction::postConstruct() {
    listen(ActionEvent::QUEUE, &QueueAction::enqueue);
    listen(ActionEvent::DISPLAY_COMPLETE, &QueueAction::onOver);
    listen(ActionEvent::DISPLAY_SKIPPED, &QueueAction::onOver);
    listen(MatchEvent::RESET, &QueueAction::reset);
}

bool QueueAction::isPlaying() const { return current_ || queue_->getNext(); }

void QueueAction::enqueue(const Action& action) {
    queue_->add(action);
    send(ActionEvent::QUEUED, action);
    release();
}

void QueueAction::release() {
    const Action next = queue_->getNext();
    if (current_ || !next || turns_->isSwitching()) return;
    if (restrict_->forbids(next)) return forbid();
    if (const auto refusal = validation_->check(next)) return refuse({next, *refusal});
    current_ = next;  // it may be over before the next line is
    send(ActionEvent::DO, next);
}

void QueueAction::onOver(const Action& action) {
    // After reset() current_ is null, so the late end of a dropped action changes nothing.
    if (!current_ || action != current_) return;
    // Cleared before the events below, so a listener that queues an action can start it at once;
    // the release() at the end then finds current_ set and returns.
    const Action over = std::exchange(current_, nullptr);
    queue_->remove(over);
    // Its figure no longer waits.
    const std::string* actor = over->type() == "move" ? nullptr : actingPiece(*over);
    if (const Piece piece = actor ? match_->getCombatObject(*actor) : nullptr) {
        send(CombatObjectEvent::UPDATE, piece);
    }
    if (!queue_->getNext()) send(ActionQueueEvent::STATUS_UPDATE);
    release();
}

void QueueAction::forbid() {
    reset();
    sounds_->play("click_dead");
    send(ActionQueueEvent::CANCELLED);
    send(NuxEvent::NUX_ACTION_FORBID);
}

void QueueAction::refuse(const RefusedAction& refused) {
    reset();
    send(ActionQueueEvent::REFUSED, refused);
    send(ActionQueueEvent::CANCELLED);
}

void QueueAction::reset() {
    current_ = nullptr;
    queue_->reset();
}

}  // namespace quill

/*
 * Plays queued actions one at a time. A new action joins the queue, is announced, and goes out
 * with ActionEvent::DO once nothing else plays and the cleanup is not in progress. The event that
 * its display is complete or was skipped then takes it out of the queue and starts the next.
 * current_ holds the action being played, which stays in the queue until it is over. A forbidden
 * or invalid action empties the whole queue.
 */
#include "core/game/gameplay/actions/QueueAction.h"

#include "core/game/gameplay/actions/ActionEvent.h"
#include "core/game/gameplay/actions/ActionQueue.h"
#include "core/game/gameplay/actions/ActionQueueEvent.h"
#include "core/game/gameplay/actions/ActionsValidation.h"
#include "core/game/gameplay/actions/BoardActions.h"
#include "core/game/gameplay/actions/PlayerGameControlsEvent.h"
#include "core/game/gameplay/map_objects/CombatObjectEvent.h"
#include "core/game/gameplay/show/MatchSounds.h"
#include "core/game/gameplay/turns/PostActionsCleanup.h"
#include "core/game/gameplay/turns/TurnEvent.h"
#include "core/game/match/MatchEvent.h"
#include "core/game/match/MatchModel.h"
#include "core/game/nux/NuxEvent.h"
#include "core/game/nux/NuxRestrict.h"
#include "core/game/outside/GameTexts.h"

namespace client {

INJECTABLE(QueueAction)

void QueueAction::postConstruct() {
    listen(ActionEvent::QUEUE, &QueueAction::enqueue);
    listen(ActionEvent::DISPLAY_COMPLETE, &QueueAction::onOver);
    listen(ActionEvent::DISPLAY_SKIPPED, &QueueAction::onOver);
    listen(TurnEvent::CLEANUP_COMPLETE, &QueueAction::release);
    listen(MatchEvent::RESET, &QueueAction::reset);
}

// True also while an action only waits, for example for the cleanup to end.
bool QueueAction::isPlaying() const { return current_ || queue_->getNext(); }

void QueueAction::enqueue(const Action& action) {
    queue_->add(action);
    send(ActionEvent::QUEUED, action);
    release();
}

// Called after whatever may unblock the queue: a new action, the end of one, the end of the
// cleanup. An extra call does nothing while an action plays.
void QueueAction::release() {
    const Action next = queue_->getNext();
    if (current_ || !next || cleanup_->inProgress()) return;
    // The restriction is asked before the validation, so an action that fails both ends in
    // forbid() and shows no error text.
    if (restrict_->forbids(next)) return forbid();
    if (!validation_->isValid(next)) return refuse();
    current_ = next;  // it may be over before the next line is
    send(ActionEvent::DO, next);
}

void QueueAction::onOver(const Action& action) {
    // An end that belongs to another action, or that comes after a reset, changes nothing.
    if (!current_ || action != current_) return;
    // Cleared before the events below, so a listener that queues an action can start it at once;
    // the release() at the end then finds it playing and returns.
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

void QueueAction::refuse() {
    reset();
    send(PlayerGameControlsEvent::ERROR, {.error = texts_->get("error.invalidQueue")});
    send(ActionQueueEvent::CANCELLED);
}

void QueueAction::reset() {
    current_ = nullptr;
    queue_->reset();
}

}  // namespace client

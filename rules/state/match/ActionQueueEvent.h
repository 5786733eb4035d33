#pragma once

#include "platform/events/Event.h"
#include "rules/state/actions/IAction.h"
#include "rules/state/actions/Refusal.h"

namespace quill {

/// An action that the rules no longer let run.
struct RefusedAction {
    Action action;
    Refusal refusal;
};

namespace ActionQueueEvent {

/// The last queued action is done.
inline constexpr platform::Event<> STATUS_UPDATE{"QueueAction.status_update"};
inline constexpr platform::Event<RefusedAction> REFUSED{"QueueAction.refused"};
/// After that, or when a lesson forbids an action, all that were queued are gone.
inline constexpr platform::Event<> CANCELLED{"QueueAction.actionQueueCancelled"};
/// The list of queued actions has changed.
inline constexpr platform::Event<> CHANGED{"actionQueueUpdate"};

}  // namespace ActionQueueEvent

}  // namespace quill

#pragma once

#include "platform/events/Event.h"
#include "rules/state/actions/IAction.h"

namespace quill::ActionEvent {

/// The local player wants this done.
inline constexpr platform::Event<Action> QUEUE{"ActionEvent.QUEUE"};
/// It waits for its turn.
inline constexpr platform::Event<Action> QUEUED{"ActionEvent.QUEUED"};
// Do it now: for the local player or an automatic cast, and for the other client.
inline constexpr platform::Event<Action> DO{"ActionEvent.DO"};
inline constexpr platform::Event<Action> PLAY_FROM_REALTIME{"ActionEvent.PLAY_FROM_REALTIME"};
/// What was to be done with DO is under way: the other player may hear of it.
inline constexpr platform::Event<Action> BEGUN{"ActionEvent.BEGUN"};
// Every action ends with one of these, with the very record that began it.
inline constexpr platform::Event<Action> DISPLAY_COMPLETE{"ActionEvent.DISPLAY_COMPLETE"};
inline constexpr platform::Event<Action> DISPLAY_SKIPPED{"ActionEvent.DISPLAY_SKIPPED"};
// The card of an action, to be shown large or no longer; perhaps none in the second case.
inline constexpr platform::Event<Action> SHOW_CARD{"ActionEvent.SHOW_CARD"};
inline constexpr platform::Event<Action> UNSHOW_CARD{"ActionEvent.UNSHOW_CARD"};

}  // namespace quill::ActionEvent

#pragma once

#include <cstdint>
#include <string>

#include "platform/events/Event.h"
#include "rules/state/cards/PlayerSpell.h"

namespace quill::HudCardEvent {

/// A card that the player here has played is shown again; none if it isn't in their hand.
inline constexpr platform::Event<HandCard> REPLAY_PLAYBACK_CARD{
    "HudCardEvent.REPLAY_PLAYBACK_CARD"};

// The player here takes a closer look at a card of their hand, or no longer; its place there.
inline constexpr platform::Event<std::int32_t> CARD_INSPECT{"HudCardEvent.CARD_INSPECT"};
inline constexpr platform::Event<std::int32_t> CANCEL_CARD_INSPECT{
    "HudCardEvent.CANCEL_CARD_INSPECT_FAST"};
/// The same with a finger or the mouse; the card's name.
inline constexpr platform::Event<std::string> INSPECTED{"HudCardEvent.MOUSE_OVER_INSPECT_CARD"};
// The other player does.
inline constexpr platform::Event<std::int32_t> SHOW_CARD_INSPECT{"HudCardEvent.SHOW_CARD_INSPECT"};
inline constexpr platform::Event<std::int32_t> SHOW_CARD_DISMISS{"HudCardEvent.SHOW_CARD_DISMISS"};
/// A card that was under the mouse lies in the hand again.
inline constexpr platform::Event<> MOUSE_OUT_CARD{"hudMouseOutCard"};
/// The first cards of the match have come to the hand.
inline constexpr platform::Event<> INTRO_COMPLETE{"slowCardIntroComplete"};
/// The match begins: so many cards of the hand lie in their places already, the others follow.
inline constexpr platform::Event<std::int32_t> DRAW_FULL_HAND{"drawFullHandAtStart"};

}  // namespace quill::HudCardEvent

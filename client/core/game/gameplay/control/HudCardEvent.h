#pragma once

#include "core/game/gameplay/spells/PlayerSpell.h"
#include "platform/events/Event.h"

namespace client::HudCardEvent {

/// A card that the player here has played is shown again; none if it isn't in their hand.
inline constexpr platform::Event<HandCard> REPLAY_PLAYBACK_CARD{
    "HudCardEvent.REPLAY_PLAYBACK_CARD"};

}  // namespace client::HudCardEvent

#pragma once

#include <string>

#include "core/game/gameplay/map_objects/Piece.h"
#include "platform/events/Event.h"

namespace client {

struct GameError {
    std::string error;  // for the player
    Piece target;       // over which it floats, if any
};

namespace PlayerGameControlsEvent {
inline constexpr platform::Event<GameError> ERROR{"PlayerGameControlsEvent.ERROR"};
}  // namespace PlayerGameControlsEvent

}  // namespace client

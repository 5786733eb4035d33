#pragma once

#include <string>

#include "core/game/gameplay/map_objects/Piece.h"

namespace client {

/// Lets the pieces on the board speak.
class SpeechBubbles {
public:
    virtual ~SpeechBubbles() = default;

    virtual void show(const Piece& piece, const std::string& text) = 0;
};

}  // namespace client

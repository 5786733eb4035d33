#pragma once

#include <string>

#include "rules/state/pieces/Piece.h"

namespace quill {

/// Lets the pieces on the board speak.
class SpeechBubbles {
public:
    virtual ~SpeechBubbles() = default;

    virtual void show(const Piece& piece, const std::string& text) = 0;
};

}  // namespace quill

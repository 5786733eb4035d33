#pragma once

#include "platform/data/Geometry.h"

namespace quill {

/// From where a card flies to the hand.
struct CardScreenPosition {
    enum Type { DECK = 1, BOARD = 2 };

    Type type = DECK;
    platform::Point screenPt;
    double height = 0;  // of what it comes from; 0: the card has its own size there
};

}  // namespace quill

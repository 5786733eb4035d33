#pragma once

#include "client/views/cards/CardSprite.h"

namespace quill {

/// How large cards are in the hand.
inline constexpr double HAND_CARD_SCALE = 0.668;

/// The place of a card in a fan of so many, from left to right, seen from the fan's middle.
CardPlace handSlot(int card, int cards);

}  // namespace quill

#include "client/views/hand/HandSlots.h"

#include <cmath>

namespace quill {

CardPlace handSlot(int card, int cards) {
    constexpr double SPREAD = 160;  // between two cards, as long as all have room
    constexpr int MOST_SPREAD = 4;
    constexpr double TOP = 50;
    // The cards stand on an arc of this width and height.
    constexpr double WIDTH = 350, HEIGHT = 15;
    constexpr double RADIUS = WIDTH * WIDTH / (2 * HEIGHT);
    const double spread = cards <= MOST_SPREAD ? SPREAD : SPREAD * MOST_SPREAD / cards;
    const double x = spread * (card - (cards - 1) / 2.0);
    return {.x = x,
            .y = TOP - HEIGHT + RADIUS - std::sqrt(RADIUS * RADIUS - x * x),
            .rotation = std::asin(x / RADIUS)};
}

}  // namespace quill

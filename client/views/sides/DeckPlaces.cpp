/*
 * Finds where the player's deck lies, with a fallback when it isn't shown.
 */
#include "client/views/sides/DeckPlaces.h"

#include "client/framework/display/UIScaling.h"

namespace quill {

INJECTABLE(GetPlayerDeckScreenSource)

CardScreenPosition GetPlayerDeckScreenSource::get() const {
    if (const auto deck = deckOnScreen<HudCenterLeftV2>(*views_)) return *deck;
    constexpr double OUTSIDE = 100;
    const auto& screen = scaling_->screen();
    // Just off the lower left corner; height stays 0.
    return {.screenPt = {screen.x - OUTSIDE, screen.y + screen.height}};
}

}  // namespace quill

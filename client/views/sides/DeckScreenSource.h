#pragma once

#include <optional>

#include "client/views/sides/CardScreenPosition.h"
#include "client/views/sides/FindHud.h"
#include "client/views/sides/HudSide.h"
#include "platform/display/Image.h"

namespace quill {

/// Where a player's deck lies on the stage, and how high it is there. None without a match on
/// screen.
template <class Panel>
std::optional<CardScreenPosition> deckOnScreen(ViewController& views) {
    const auto panel = findHud<Panel>(views);
    if (!panel || !panel->getDeckImage()) return std::nullopt;
    const auto deck = panel->getDeckImage()->boundsIn(nullptr);
    return CardScreenPosition{.screenPt = {deck.x + deck.width / 2, deck.y + deck.height / 2},
                              .height = deck.height};
}

}  // namespace quill

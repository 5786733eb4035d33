#pragma once

#include <optional>

#include "base/Inject.h"
#include "client/views/sides/FindHud.h"
#include "client/views/sides/HudSide.h"
#include "platform/data/Geometry.h"
#include "platform/display/Image.h"

namespace quill {

class UIScaling;
class ViewController;

/// From where a card flies to the hand.
struct CardScreenPosition {
    enum Type { DECK = 1, BOARD = 2 };

    Type type = DECK;
    platform::Point screenPt;
    double height = 0;  // of what it comes from; 0: the card has its own size there
};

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

/// Where the deck of the player here lies on the stage.
class GetPlayerDeckScreenSource {
public:
    CardScreenPosition get() const;

private:
    Inject<UIScaling> scaling_;
    Inject<ViewController> views_;
};

}  // namespace quill

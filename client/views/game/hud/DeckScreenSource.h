#pragma once

#include <optional>

#include "controller/view/ViewController.h"
#include "platform/display/Image.h"
#include "views/game/GameView.h"
#include "views/game/hud/HudSide.h"

namespace client {

/// Where a player's deck lies on the stage: the middle of what the panel shows of it. None without
/// a match on screen.
template <class Panel>
std::optional<platform::Point> deckOnScreen(ViewController& views) {
    const auto game = views.findView<GameView>();
    const auto panel = game ? game->template find<Panel>() : nullptr;
    if (!panel || !panel->getDeckImage()) return std::nullopt;
    const auto deck = panel->getDeckImage()->boundsIn(nullptr);
    return platform::Point{deck.x + deck.width / 2, deck.y + deck.height / 2};
}

}  // namespace client

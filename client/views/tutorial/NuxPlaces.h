#pragma once

#include <string_view>

#include "client/views/tutorial/NuxDialog.h"

namespace quill {

class CardsHudView;
class CardSprite;
class ObjectView;
class PerspectiveScale;
class UIScaling;
class ViewController;
class WorldDisplay;

/// Where the things are that hints point at. What they point at is lit.
class NuxPlaces {
public:
    /// No quill; the box lies in the middle, or so far across and down the screen.
    NuxTarget middle(double across = 0.5, double down = 0.5) const;
    /// The quill is at that side of the box and ends so many tiles beside the piece.
    NuxTarget piece(const Piece& piece, Dock quill, double tiles) const;
    /// The same for a tile on which the player is to come, or a unit of theirs.
    NuxTarget tile(Tile tile, Dock quill = Dock::CENTER_LEFT, double tiles = 0.5) const;
    /// Above a card of the hand, or left of the first one.
    NuxTarget card(const std::shared_ptr<CardSprite>& card, double across = 0.55) const;
    NuxTarget gold() const;
    NuxTarget endTurn() const;
    /// The way back, in the upper left corner.
    NuxTarget corner() const;
    /// Any part of a screen, at the middle of the side that lies opposite to the box.
    NuxTarget part(const std::shared_ptr<platform::DisplayObject>& part, Dock quill) const;

    /// Whether the piece is seen at all.
    bool isShown(const Piece& piece) const;
    /// Null outside of matches.
    std::shared_ptr<CardsHudView> hand() const;
    /// The player's card of that name, or their first one; null when they hold none.
    std::shared_ptr<CardSprite> findCard(std::string_view name = {}) const;

private:
    static bool beginsHand(const CardSprite& card);
    /// So far across and down, and so many design units beside that.
    NuxTarget onScreen(double across, double down, platform::Point aside) const;

    Inject<ObjectView> objects_;
    Inject<PerspectiveScale> perspective_;
    Inject<UIScaling> scaling_;
    Inject<ViewController> views_;
    Inject<WorldDisplay> world_;
};

}  // namespace quill

#pragma once

#include <functional>

#include "base/BusListener.h"
#include "rules/map/Tile.h"

namespace quill {

class CardSprite;
class PlayerSpellInterface;
class PointedTiles;
class StateController;
struct BoardPointer;

/// Plays a card of the hand on the tile above which the pointer is.
class DropCard : public BusListener {
public:
    void postConstruct();
    /// Hears whether the card is played.
    void drop(const CardSprite& card, std::function<void(bool isPlayed)> dropped);

private:
    void onMove(const BoardPointer& pointer);

    Inject<PlayerSpellInterface> play_;
    Inject<PointedTiles> pointed_;
    Inject<StateController> states_;
    TileList tiles_;  // below the pointer; none before it has moved
};

}  // namespace quill

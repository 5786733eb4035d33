#pragma once

#include <functional>
#include <optional>

#include "base/BusListener.h"
#include "rules/map/Tile.h"

namespace quill {

class CardSprite;
class GetTileDisplayPoint;
class PlayerSpellInterface;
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

    Inject<GetTileDisplayPoint> tiles_;
    Inject<PlayerSpellInterface> play_;
    Inject<StateController> states_;
    std::optional<Tile> tile_;  // none before the pointer has moved
};

}  // namespace quill

#pragma once

#include <functional>
#include <optional>

#include "base/BusListener.h"
#include "client/core/board/EngineMouseEvent.h"

namespace quill {

class CardOrigins;
class CardSprite;
class PlayerSpellInterface;
class PointedTiles;
class StateController;

/// Plays a card of the hand on the tile above which the pointer is.
class DropCard : public BusListener {
public:
    void postConstruct();
    /// Hears whether the card is played.
    void drop(const CardSprite& card, std::function<void(bool isPlayed)> dropped);

private:
    void onMove(const BoardPointer& pointer);

    Inject<CardOrigins> origins_;
    Inject<PlayerSpellInterface> play_;
    Inject<PointedTiles> pointed_;
    Inject<StateController> states_;
    std::optional<BoardPointer> pointer_;  // none before it has moved
};

}  // namespace quill

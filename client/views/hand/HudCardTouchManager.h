#pragma once

#include <cstdint>
#include <memory>

#include "base/BusListener.h"
#include "client/views/cards/HeldCard.h"
#include "platform/data/Geometry.h"

namespace platform {
class Clock;
class Container;
struct Touch;
struct TouchEvent;
}  // namespace platform

namespace quill {

class CardsHudView;
class HandMemory;
class HudCardDragController;
class HudMouseCardController;
class UserControlsStrategy;

/// What fingers and the mouse do with the cards of the hand, which lie in a container. Here a touch
/// may travel and still select.
class HudCardTouchManager : public BusListener {
public:
    HudCardTouchManager(CardsHudView& hand, platform::Container& cards)
        : hand_(hand), cards_(cards) {}
    void postConstruct();

    /// The card under a finger.
    const std::shared_ptr<CardSprite>& touched() const { return touched_.get(); }
    /// That one has left the hand: an opponent may take it while the player reads it.
    void letGo();
    /// Whether the player looks at a card or carries one.
    bool isBusy() const;
    /// Whether they have taken one away from its neighbours.
    bool hasTaken() const;
    /// Gives back the card that follows the mouse; false when there is none.
    bool takeBack();
    // While the player chooses a card to discard.
    void beginChoice();
    void endChoice();

private:
    using Card = std::shared_ptr<CardSprite>;

    void onTouch(const platform::TouchEvent& event);
    void abandon();
    void begin(const Card& card, platform::Point stage);
    void end(const Card& card);
    void hover(const Card& card);
    void leave();
    void release(void (HudCardDragController::*follow)());
    Card cardOf(const platform::Touch& touch) const;

    Inject<HandMemory> memory_;
    Inject<HudCardDragController> drag_;
    Inject<HudMouseCardController> mouse_;
    Inject<UserControlsStrategy> controls_;
    Inject<platform::Clock> clock_;
    CardsHudView& hand_;
    platform::Container& cards_;
    HeldCard touched_;
    Card begun_;                // where the touch came down
    std::int32_t begunAt_ = 0;  // milliseconds
    Card hovered_;
};

}  // namespace quill

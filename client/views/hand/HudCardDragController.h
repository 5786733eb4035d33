#pragma once

#include <memory>

#include "base/BusListener.h"
#include "client/views/cards/HeldCard.h"
#include "platform/data/Geometry.h"

namespace platform {
struct TouchEvent;
}

namespace quill {

class DropCard;
class ExplainCard;
class HandMemory;
class IsTutorialStrategy;
class PlayerSpellInterface;
class UIScaling;
class ViewController;

/// A finger on a card of the hand: it enlarges the card to be read, draws it to the board, and
/// plays it there.
class HudCardDragController : public BusListener {
public:
    void postConstruct();

    void touchBegin(const std::shared_ptr<CardSprite>& card, platform::Point stage);
    void touchEnd();
    /// The card goes back to the hand.
    void putBack();
    /// Nothing comes of the touch.
    void letGo();
    bool hasCurrentTouch() const { return bool(held_); }

private:
    void inspect();
    void onPlayback();
    void onLanding(bool isShown);
    void onTouch(const platform::TouchEvent& event);
    void drag(platform::Point stage);
    void takeBack();

    Inject<DropCard> drop_;
    Inject<ExplainCard> help_;
    Inject<HandMemory> memory_;
    Inject<IsTutorialStrategy> tutorial_;
    Inject<PlayerSpellInterface> play_;
    Inject<UIScaling> scaling_;
    Inject<ViewController> views_;
    HeldCard held_;
    platform::Point begin_;
    bool isDragging_ = false;
};

}  // namespace quill

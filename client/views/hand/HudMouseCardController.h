#pragma once

#include <memory>
#include <optional>

#include "base/BusListener.h"
#include "client/views/cards/HeldCard.h"
#include "platform/data/Geometry.h"

namespace platform {
class NativeStage;
struct Pointer;
}  // namespace platform

namespace quill {

class CardPool;
class DoubleClicks;
class DropCard;
class ExplainCard;
class HandMemory;
class PlayerSpellInterface;
class UIScaling;
class VictoryManager;

/// A mouse over the cards of the hand: it shows an enlarged copy of one, takes that up with a click
/// and plays it with the next. Whoever draws it to the board with the button held plays it by
/// letting go.
class HudMouseCardController : public BusListener {
public:
    void postConstruct();

    void mouseOver(const std::shared_ptr<CardSprite>& card);
    void mouseOut();
    // While the player chooses a card to discard.
    void beginDiscardView();
    void endDiscardView();

    /// The card that follows the mouse goes back to the hand; false when there is none.
    bool takeBack();

    bool hasDraggingCard() const { return isCarrying_; }
    bool hasCurrentInspect() const { return bool(inspected_); }

private:
    void onHandDrawn() { isResting_ = true; }
    void onPress(const platform::Pointer& pointer);
    void onMove(const platform::Pointer& pointer);
    void onClick(const platform::Pointer& pointer);
    void onRightClick();
    void onLanding(bool isShown);
    void onPlayback();
    void onOver();
    void carry(platform::Point stage);
    void take(platform::Point stage);
    void drop();
    void putBack();
    void dismiss();
    void release();

    Inject<CardPool> pool_;
    Inject<DoubleClicks> doubleClicks_;
    Inject<DropCard> drop_;
    Inject<ExplainCard> help_;
    Inject<HandMemory> memory_;
    Inject<PlayerSpellInterface> play_;
    Inject<UIScaling> scaling_;
    Inject<platform::NativeStage> stage_;
    Inject<VictoryManager> victory_;
    HeldCard inspected_;  // in the hand, hidden
    HeldCard copy_;       // what is seen of it
    CardPlace home_;
    std::optional<platform::Point> pressed_;  // where the button went down on it
    bool isMeant_ = true;                     // by the click
    bool isCarrying_ = false;
    bool isResting_ = false;  // the mouse, since cards came to lie below it
    bool isDiscarding_ = false;
};

}  // namespace quill

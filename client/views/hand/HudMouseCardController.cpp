/*
 * Lets the mouse inspect a card of the hand, take it up and play it. mouseOver() hides the real
 * card and raises a copy_ in its stead; a click, or a drag as far as LEEWAY, leads to take(),
 * after which carry() moves the copy with the pointer. The next release of the button ends in
 * drop(), whose answer leads to release() or putBack(). inspected_ and copy_ are filled and
 * emptied together, and home_ holds the place to which dismiss() sends the copy back.
 */
#include "client/views/hand/HudMouseCardController.h"

#include <cmath>

#include "client/core/controls/HudCardEvent.h"
#include "client/core/controls/PlayerSpellInterface.h"
#include "client/framework/display/UIScaling.h"
#include "client/framework/input/DoubleClicks.h"
#include "client/views/board/LandingFigure.h"
#include "client/views/cards/CardPool.h"
#include "client/views/cards/DrawCard.h"
#include "client/views/hand/DropCard.h"
#include "client/views/hand/ExplainCard.h"
#include "client/views/hand/HandMotion.h"
#include "platform/app/NativeStage.h"
#include "platform/display/Scale.h"
#include "platform/tween/NextFrame.h"
#include "rules/play/turns/VictoryEvent.h"
#include "rules/play/turns/VictoryManager.h"
#include "rules/play/tutorial/NuxEvent.h"
#include "rules/state/actions/ActionPlaybackEvent.h"
#include "rules/state/match/MatchEvent.h"

namespace quill {

INJECTABLE(HudMouseCardController)

namespace {

constexpr double INSPECTED_SCALE = 1.1;
constexpr double CARRIED_SCALE = 0.35;
constexpr double CARRIED_ALPHA = 0.75;
constexpr double LOWERED = 155;  // from its own height above the hand
constexpr double LEEWAY = 30;    // a click may be that shaky
constexpr int FIRST = 100;       // before the board hears of a click

}  // namespace

void HudMouseCardController::postConstruct() {
    listen(MatchEvent::RESET, &HudMouseCardController::release);
    listen(ActionPlaybackEvent::UPDATE, &HudMouseCardController::onPlayback);
    listen(HudCardEvent::DRAW_FULL_HAND, &HudMouseCardController::onHandDrawn);
    listen(LandingFigure::SHOWN, &HudMouseCardController::onLanding);
    listen(VictoryEvent::FINALIZED, &HudMouseCardController::onOver);
    stage_->listen(platform::StageEvent::POINTER_DOWN, life_, this,
                   &HudMouseCardController::onPress);
    stage_->listen(platform::StageEvent::POINTER_MOVED, life_, this,
                   &HudMouseCardController::onMove);
    stage_->listen(platform::StageEvent::POINTER_UP, life_, this, &HudMouseCardController::onClick,
                   FIRST);
    stage_->listen(platform::StageEvent::RIGHT_CLICK, life_, this,
                   &HudMouseCardController::onRightClick);
}

void HudMouseCardController::mouseOver(const std::shared_ptr<CardSprite>& card) {
    // A freshly drawn hand sets isResting_, so a card that comes to lie under a still mouse is not
    // inspected until onMove() clears it.
    if (isResting_ || victory_->finalized()) return;
    if (isCarrying_ || inspected_.get() == card || !card->parent()) return;
    // Must come before home_ is overwritten below, since the former copy flies back to the old
    // value.
    dismiss();
    inspected_ = HeldCard(card);
    memory_->stop(*card);
    memory_->of(*card).isHeld = true;
    home_ = card->place();
    copy_ = HeldCard(pool_->copyCard(*card, {.fromHud = true}));
    card->parent()->addChild(copy_.get());
    // The copy lies over the hand and must not catch the mouse in place of the cards.
    copy_->setTouchable(false);
    card->setAlpha(0);
    // The rise depends on the height of the copy: at 455 it goes up by 455 - 155 = 300.
    tweener_->to(copy_.get(), 0.1,
                 {{platform::SCALE, INSPECTED_SCALE},
                  {platform::ROTATION, 0},
                  {platform::Y, home_.y - copy_->height() + LOWERED}});
    help_->show(copy_.get());
    send(HudCardEvent::INSPECTED, card->spellName);
}

void HudMouseCardController::onPress(const platform::Pointer& pointer) {
    // Kept for onClick(): a press that something else has already dealt with doesn't take up a
    // card when the button is let go.
    isMeant_ = !pointer.defaultPrevented;
    if (isMeant_ && copy_ && !isCarrying_ && !isDiscarding_) pressed_ = {pointer.x, pointer.y};
}

void HudMouseCardController::onMove(const platform::Pointer& pointer) {
    isResting_ = false;
    const platform::Point place{pointer.x, pointer.y};
    if (isCarrying_) return carry(place);
    if (!pressed_ || !copy_) return;
    // Measured in units of the layout, not in pixels. At a scale of 2, a move by 48 and 36 pixels
    // gives 24 and 18, a distance of 30, which is just enough to take the card up.
    const double x = (place.x - pressed_->x) / scaling_->scaleX();
    const double y = (place.y - pressed_->y) / scaling_->scaleY();
    if (std::hypot(x, y) >= LEEWAY) take(place);
}

void HudMouseCardController::mouseOut() {
    if (!isCarrying_) dismiss();
}

void HudMouseCardController::onClick(const platform::Pointer& pointer) {
    pressed_.reset();
    if (isDiscarding_) return;
    if (isCarrying_) {
        if (doubleClicks_->isSecondHalf()) return;  // the first one has taken the card up
        // Waiting a frame leaves isCarrying_ set while other listeners handle this same click, so
        // hasDraggingCard() still tells them that it concerns a card.
        restart(platform::NEXT_FRAME, &HudMouseCardController::drop);
    } else if (copy_ && isMeant_) {
        take({pointer.x, pointer.y});
    }
}

/// The board hears of the click, too, and asks whether it was for a card.
void HudMouseCardController::onRightClick() {
    // If someone calls takeBack() during this click, the delayed call finds nothing carried and
    // does nothing.
    if (isCarrying_) restart(platform::NEXT_FRAME, &HudMouseCardController::takeBack);
}

bool HudMouseCardController::takeBack() {
    if (!isCarrying_) return false;
    putBack();
    return true;
}

void HudMouseCardController::putBack() {
    // Clears isCarrying_ first, so whatever cancel() sets off no longer finds a card in the air.
    dismiss();
    play_->cancel();
}

// Needs a copy_, which both callers check. If the spell may not be taken up, nothing changes and
// the card stays inspected.
void HudMouseCardController::take(platform::Point stage) {
    if (!play_->mayTakeUp(copy_->playerSpell)) return;
    isCarrying_ = true;
    help_->hide();
    // The rise begun in mouseOver() would otherwise work against carry() and the new scale.
    memory_->stop(*copy_);
    tweener_->to(copy_.get(), 0.1,
                 {{platform::ROTATION, 0},
                  {platform::SCALE, CARRIED_SCALE},
                  {platform::ALPHA, CARRIED_ALPHA}},
                 {.ease = platform::Ease::SINE_IN});
    carry(stage);
    play_->setDraggingSpell(copy_->playerSpell);
}

/// The figure is seen in place of its card.
void HudMouseCardController::onLanding(bool isShown) {
    if (isCarrying_)
        tweener_->to(copy_.get(), 0.1, {{platform::ALPHA, isShown ? 0 : CARRIED_ALPHA}});
}

void HudMouseCardController::onPlayback() {
    if (isCarrying_) play_->keepDraggingSpell(copy_->playerSpell);
}

void HudMouseCardController::carry(platform::Point stage) {
    if (!copy_ || !copy_->parent()) return;
    const platform::Point place = copy_->parent()->stageToLocal(stage);
    copy_->moveTo(place.x, place.y);
}

void HudMouseCardController::drop() {
    if (!isCarrying_ || !copy_) return;
    // isCarrying_ stays set until the answer comes. A played card is let go at once, a refused one
    // flies home.
    drop_->drop(*copy_, life_.guard([this](bool isPlayed) { isPlayed ? release() : putBack(); }));
}

/// The copy flies home and gives its place back to the card.
void HudMouseCardController::dismiss() {
    isCarrying_ = false;
    help_->hide();
    if (!copy_) return;
    // Moving both out empties the members at once, so mouseOver() can inspect another card while
    // this one is still in flight. The callback shares ownership of the two until the flight ends.
    const auto card = std::make_shared<HeldCard>(std::move(inspected_));
    const auto copy = std::make_shared<HeldCard>(std::move(copy_));
    memory_->stop(**copy);
    tweener_->to(copy->get(), 0.1,
                 {{platform::X, home_.x},
                  {platform::Y, home_.y},
                  {platform::ROTATION, home_.rotation},
                  {platform::SCALE, home_.scale},
                  {platform::ALPHA, 1}},
                 {.onComplete = life_.guard([this, card, copy] {
                     copy->release();
                     // The mouse may have come back to it.
                     if (inspected_.get() != card->get()) {
                         (*card)->setAlpha(1);
                         // Skipped when the same card is inspected again, because it must stay
                         // hidden and held for its new copy.
                         memory_->of(**card).isHeld = false;
                     }
                     card->release();
                     send(HudCardEvent::MOUSE_OUT_CARD);
                 })});
    send(NuxEvent::SPELL_HUD_SHOW_FIRST_PLAY);
}

// Ends inspecting or carrying without a flight home. It also runs when nothing is held, as on a
// reset.
void HudMouseCardController::release() {
    isCarrying_ = false;
    help_->hide();
    if (inspected_) memory_->of(*inspected_).isHeld = false;
    inspected_.release();
    copy_.release();
}

/// At once, since the result lies on a picture of this moment.
void HudMouseCardController::onOver() {
    // release() sets no alpha itself, so the card that mouseOver() hid is shown first.
    if (inspected_) inspected_->setAlpha(1);
    release();
}

void HudMouseCardController::beginDiscardView() {
    // Cards can still be inspected from here on, but presses and clicks no longer take them up. A
    // drop that waits for the next frame finds nothing carried.
    isDiscarding_ = true;
    release();
}

void HudMouseCardController::endDiscardView() {
    isDiscarding_ = false;
    dismiss();
}

}  // namespace quill

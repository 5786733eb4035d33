/*
 * Sorts touches on the hand into finger and mouse handling. A finger's card goes to
 * HudCardDragController, a hovering mouse to HudMouseCardController, and a short press on one card
 * is a selection for either. begun_ remembers where any press started, while touched_ is set only
 * for a finger that may take the card away. While a discard is being chosen, cards are only
 * selected, not taken up or inspected.
 */
#include "client/views/hand/HudCardTouchManager.h"

#include <utility>

#include "client/core/controls/HudCardEvent.h"
#include "client/core/settings/UserControlsStrategy.h"
#include "client/views/hand/CardsHudView.h"
#include "client/views/hand/HandMotion.h"
#include "client/views/hand/HudCardDragController.h"
#include "client/views/hand/HudMouseCardController.h"
#include "platform/display/Touch.h"
#include "platform/tween/Clock.h"
#include "rules/play/turns/VictoryEvent.h"

namespace quill {

INJECTABLE(HudCardTouchManager)

void HudCardTouchManager::postConstruct() {
    listen(VictoryEvent::FINALIZED, &HudCardTouchManager::abandon);
    cards_.events().listen(platform::TOUCH, life_, this, &HudCardTouchManager::onTouch);
}

// Climbs from the object that was hit to the direct child of the container. The result is null
// when the touch is on no card.
HudCardTouchManager::Card HudCardTouchManager::cardOf(const platform::Touch& touch) const {
    auto* object = touch.target.get();
    while (object && object->parent() != &cards_) object = object->parent();
    return object ? std::dynamic_pointer_cast<CardSprite>(object->shared_from_this()) : nullptr;
}

void HudCardTouchManager::onTouch(const platform::TouchEvent& event) {
    if (event.touches.empty()) abandon();
    const platform::Touch* touch = event.on(cards_);
    const Card card = touch ? cardOf(*touch) : nullptr;
    const bool hovers = touch && touch->phase == platform::TouchPhase::HOVER;
    // Comes before hover() below, so the old card is left before the new one is entered. Going
    // down or up with the button doesn't count as leaving.
    if (hovered_ && (!touch || (hovers && hovered_ != card))) leave();
    if (!touch) return;
    if (touch->phase == platform::TouchPhase::BEGAN) {
        begin(card, touch->stage);
    } else if (touch->phase == platform::TouchPhase::ENDED) {
        end(card);
    } else if (hovers) {
        hover(card);
    }
}

/// The window was left in the middle of a touch, or the match is over.
void HudCardTouchManager::abandon() {
    // For a mouse press touched_ is empty, so release() does nothing more.
    if (std::exchange(begun_, nullptr)) release(&HudCardDragController::putBack);
}

void HudCardTouchManager::begin(const Card& card, platform::Point stage) {
    // Noted before the return below, because end() needs it for selections by mouse and for
    // discards too.
    begun_ = card;
    begunAt_ = clock_->elapsed();
    if (!card || controls_->isMouse() || hand_.isChoosing() || memory_->of(*card).isArriving)
        return;
    touched_ = HeldCard(card);
    // To the top, so that the neighbours don't cover the enlarged card.
    cards_.setIndex(*card, cards_.count() - 1);
    hand_.coverCards();
    drag_->touchBegin(card, stage);
    send(HudCardEvent::CARD_INSPECT, hand_.positionOf(*card));
    send(HudCardEvent::INSPECTED, card->spellName);
}

// A selection needs the same card at both ends and at most 500 milliseconds: a press from 1000 to
// 1500 counts, one to 1501 doesn't. How far the finger went in between doesn't matter.
void HudCardTouchManager::end(const Card& card) {
    constexpr std::int32_t LONGEST_SELECTION = 500;
    const Card begun = std::exchange(begun_, nullptr);
    if (!hand_.isChoosing()) release(&HudCardDragController::touchEnd);
    const bool isSelected =
        begun && begun == card && clock_->elapsed() - begunAt_ <= LONGEST_SELECTION;
    if (isSelected) hand_.choose(card->playerSpell);
}

// Ends the touch in one of two ways, given as a method of the drag controller: touchEnd() for a
// lifted finger, putBack() for a touch broken off.
void HudCardTouchManager::release(void (HudCardDragController::*follow)()) {
    if (!touched_) return;
    // Sent while touched_ still holds the card, whose position it needs. The hand is updated last,
    // when the drag controller has dealt with the card.
    send(HudCardEvent::CANCEL_CARD_INSPECT, hand_.positionOf(*touched_));
    touched_.release();
    ((*drag_).*follow)();
    hand_.update();
}

// Unlike release(), this tells nobody that the inspection ended, and neither drops the card nor
// puts it back.
void HudCardTouchManager::letGo() {
    touched_.release();
    drag_->letGo();
}

void HudCardTouchManager::hover(const Card& card) {
    hovered_ = card;
    // hovered_ is noted even when nothing is shown, so that leave() is still called on the way
    // out.
    if (!card || !controls_->isMouse() || hand_.isChoosing()) return;
    if (!memory_->of(*card).isArriving) mouse_->mouseOver(card);
}

void HudCardTouchManager::leave() {
    hovered_ = nullptr;
    if (controls_->isMouse() && !hand_.isChoosing()) mouse_->mouseOut();
}

bool HudCardTouchManager::isBusy() const {
    return drag_->hasCurrentTouch() || mouse_->hasCurrentInspect() || mouse_->hasDraggingCard();
}

// A card that the mouse only inspects makes the hand busy but isn't taken.
bool HudCardTouchManager::hasTaken() const { return touched_ || mouse_->hasDraggingCard(); }

bool HudCardTouchManager::takeBack() { return mouse_->takeBack(); }

void HudCardTouchManager::beginChoice() {
    if (controls_->isMouse()) mouse_->beginDiscardView();
}

void HudCardTouchManager::endChoice() {
    if (controls_->isMouse()) mouse_->endDiscardView();
}

}  // namespace quill

/*
 * Follows a finger from touching a card to playing it or giving it back. touchBegin() takes the
 * card and enlarges it, drag() turns the reading into carrying once the finger has moved far
 * enough, and touchEnd() drops a carried card or puts back one that was only read. held_ and
 * isDragging_ tell which stage it is in, and letGo() ends them all. While held, the card is marked
 * in HandMemory so that the hand leaves it alone.
 */
#include "client/views/hand/HudCardDragController.h"

#include <cmath>

#include "client/controller/ViewController.h"
#include "client/core/controls/PlayerSpellInterface.h"
#include "client/framework/display/UIScaling.h"
#include "client/views/board/LandingFigure.h"
#include "client/views/hand/DropCard.h"
#include "client/views/hand/ExplainCard.h"
#include "client/views/hand/HandMotion.h"
#include "platform/display/Scale.h"
#include "rules/play/tutorial/NuxEvent.h"
#include "rules/state/actions/ActionPlaybackEvent.h"
#include "rules/state/match/IsTutorialStrategy.h"
#include "rules/state/match/MatchEvent.h"

namespace quill {

INJECTABLE(HudCardDragController)

namespace {

constexpr double INSPECTED_SCALE = 1.65;
constexpr double EXPLAINED_SCALE = 1.45;  // room for what a lesson says beside it
constexpr double CARRIED_ALPHA = 0.75;
constexpr double LIFT = 10;
constexpr double LEEWAY = 30;

}  // namespace

void HudCardDragController::postConstruct() {
    listen(MatchEvent::RESET, &HudCardDragController::letGo);
    listen(ActionPlaybackEvent::UPDATE, &HudCardDragController::onPlayback);
    listen(LandingFigure::SHOWN, &HudCardDragController::onLanding);
    views_->addTouchListener(life_, this, &HudCardDragController::onTouch);
}

void HudCardDragController::touchBegin(const std::shared_ptr<CardSprite>& card,
                                       platform::Point stage) {
    begin_ = stage;
    if (held_.get() == card) return;
    // Another card was still held. It goes back without cancel(), because setDraggingSpell() below
    // names the new one.
    if (held_) takeBack();
    held_ = HeldCard(card);
    memory_->of(*card).isHeld = true;
    inspect();
    play_->setDraggingSpell(card->playerSpell);
}

void HudCardDragController::onPlayback() {
    if (held_) play_->keepDraggingSpell(held_->playerSpell);
}

void HudCardDragController::inspect() {
    const double scale = tutorial_->isCostHelpTutorial() ? EXPLAINED_SCALE : INSPECTED_SCALE;
    // Also forgets where the card was going. Otherwise HandMotion::move() would take it to be on
    // its way there and not bring it back.
    memory_->stop(*held_);
    tweener_->to(
        held_.get(), 0.1,
        {{platform::SCALE, scale}, {platform::ROTATION, 0}, {platform::Y, LIFT - held_->height()}});
    help_->show(held_.get());
}

void HudCardDragController::onTouch(const platform::TouchEvent& event) {
    for (const platform::Touch& touch : event.touches) {
        if (touch.phase == platform::TouchPhase::MOVED) drag(touch.stage);
    }
}

void HudCardDragController::drag(platform::Point stage) {
    if (!held_ || !held_->parent()) return;
    // Divided by the screen scale, so the leeway is the same on all screens: at scale 2, a finger
    // 40 away on the stage has moved 20, which is less than 30 and still counts as reading.
    const double x = (stage.x - begin_.x) / scaling_->scaleX();
    const double y = (stage.y - begin_.y) / scaling_->scaleY();
    if (std::hypot(x, y) < LEEWAY) return;
    if (!std::exchange(isDragging_, true)) {
        help_->hide();
        // Ends the tween of inspect(), whose y would pull against moveTo() below. The new tween
        // leaves x and y out for the same reason.
        memory_->stop(*held_);
        tweener_->to(
            held_.get(), 0.1,
            {{platform::ROTATION, 0}, {platform::SCALE, 0.5}, {platform::ALPHA, CARRIED_ALPHA}},
            {.ease = platform::Ease::SINE_IN});
    }
    const platform::Point place = held_->parent()->stageToLocal(stage);
    held_->moveTo(place.x, place.y);
}

/// The figure is seen in place of its card.
void HudCardDragController::onLanding(bool isShown) {
    // Only a carried card fades; one being read stays visible.
    if (isDragging_)
        tweener_->to(held_.get(), 0.1, {{platform::ALPHA, isShown ? 0 : CARRIED_ALPHA}});
}

void HudCardDragController::touchEnd() {
    if (!held_ || !isDragging_) return putBack();
    // The answer may come later, so the callback is guarded by the lifetime. A played card is just
    // let go: it neither snaps back nor cancels the play.
    drop_->drop(*held_, life_.guard([this](bool isPlayed) { isPlayed ? letGo() : putBack(); }));
}

void HudCardDragController::putBack() {
    takeBack();
    play_->cancel();
}

void HudCardDragController::takeBack() {
    // Must come before letGo(), which empties held_. It makes the way back take 0.1 seconds
    // instead of the usual 0.6.
    if (held_) memory_->of(*held_).move = HandState::SNAP;
    letGo();
}

void HudCardDragController::letGo() {
    isDragging_ = false;
    help_->hide();
    if (!held_) return;
    // The state is found through the card, so this has to happen before the release. The hand may
    // move the card again from here on.
    memory_->of(*held_).isHeld = false;
    held_.release();
    send(NuxEvent::SPELL_HUD_SHOW_FIRST_PLAY);
}

}  // namespace quill

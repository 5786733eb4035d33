/*
 * Shows a help box beside a card being read and hides the board's labels behind both. show()
 * starts two timers, one to clear the labels and a later one to open the box; hide() cancels both
 * and undoes what they did, so it may be called at any stage.
 */
#include "client/views/hand/ExplainCard.h"

#include <utility>

#include "base/Injector.h"
#include "client/framework/display/UIScaling.h"
#include "client/views/board/CombatObjectDisplay.h"
#include "client/views/cards/CardSprite.h"
#include "client/views/tooltips/HelperBox.h"

namespace quill {

INJECTABLE(ExplainCard)

namespace {

constexpr double ENLARGED = 0.1;
constexpr double LATER = 0.35;  // seconds: who plays the card at once needs no help
constexpr double GAP = 10;
constexpr double BELOW_TOP = 100;

}  // namespace

void ExplainCard::show(const std::shared_ptr<CardSprite>& card) {
    hide();
    after(ENLARGED, &ExplainCard::clear, card);
    after(LATER, &ExplainCard::open, card);
}

void ExplainCard::clear(const std::shared_ptr<CardSprite>& card) {
    // The card may have left its container while the timer ran; there is then nothing to measure
    // against.
    if (!card->parent()) return;
    const platform::Point middle = card->parent()->localToStage({card->x(), card->y()});
    const double width = card->width() * card->scaleX() * scaling_->scaleX();
    const double height = card->height() * card->scaleY() * scaling_->scaleY();
    board_->hideLabelsBehind({middle.x - width / 2, middle.y - height / 2, width, height});
}

void ExplainCard::open(const std::shared_ptr<CardSprite>& card) {
    if (!card->parent()) return;
    box_ = injector_->instantiate<HelperBox>();
    box_->setTouchable(false);  // it lies above other cards
    card->parent()->addChild(box_);
    if (!box_->show(*card)) return hide();
    // The card's position is its middle: at width 200 and scale 1.5 the box starts 200 * 1.5 / 2 +
    // 10 = 160 to the side.
    const double side = card->width() * card->scaleX() / 2 + GAP;
    const double y = card->y() - card->height() * card->scaleY() / 2 + BELOW_TOP;
    box_->setPosition({card->x() + side, y}, {card->x() - side, y});
    // Only after setPosition() do the bounds tell which labels the box covers.
    board_->hideLabelsBehind(box_->boundsIn(nullptr));
}

void ExplainCard::hide() {
    cancel(&ExplainCard::clear);
    cancel(&ExplainCard::open);
    board_->showAllLabels();
    if (const auto box = std::exchange(box_, nullptr)) box->removeFromParent(true);
}

}  // namespace quill

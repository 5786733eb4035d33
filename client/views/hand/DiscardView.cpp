/*
 * Asks for a discard while a card is being played and hands the answer to a callback. That
 * callback is also the pending flag: show() stores it and choose() takes it out. A tap on the view
 * itself chooses null, which takes the play back.
 */
#include "client/views/hand/DiscardView.h"

#include "client/controller/ViewController.h"
#include "client/framework/localization/LocalizationRepository.h"

namespace quill {

INJECTABLE(DiscardView)

void DiscardView::postConstruct() {
    setVisible(false);
    events().listen(TAP, life(), [this] { choose(nullptr); });
}

void DiscardView::setup(const std::shared_ptr<platform::DisplayObject>& shroud,
                        const std::shared_ptr<platform::DisplayObject>& hand) {
    hand_ = hand;
    add(shroud, shroud->x(), shroud->y());
    addText(texts_->getText("game.discardACard"), -250, -400,
            {.size = 64, .width = 500, .letterSpacing = 3});
}

void DiscardView::show(const HandCard& played, Chosen chosen) {
    played_ = played;
    chosen_ = std::move(chosen);
    // It must be set before show(), since calling an empty std::function throws.
    onChange();
    setVisible(true);
    moveHand(-200, platform::Ease::SINE_OUT);
}

void DiscardView::choose(const HandCard& card) {
    // Emptied first, so isPending() is already false when onChange runs and a second choice finds
    // nothing to call.
    const Chosen chosen = std::exchange(chosen_, nullptr);
    if (!chosen) return;
    setVisible(false);
    played_ = nullptr;
    onChange();
    moveHand(-16, platform::Ease::SINE_IN);
    chosen(card);
}

void DiscardView::moveHand(double y, platform::Ease ease) {
    tweener_->to(hand_, 0.3, {{platform::Y, y}}, {.ease = ease});
}

}  // namespace quill

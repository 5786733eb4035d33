#include "client/views/hand/CardView.h"

#include "client/controller/StateEvent.h"
#include "client/controller/ViewController.h"
#include "client/core/controls/HudCardEvent.h"
#include "client/framework/display/UIScaling.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/views/cards/CardPool.h"
#include "client/views/cards/DrawCard.h"
#include "client/views/hand/CardPlayFeedback.h"
#include "client/views/hand/CardsHudView.h"
#include "client/views/sides/FindHud.h"
#include "platform/display/Scale.h"
#include "rules/state/match/MatchEvent.h"

namespace quill {

INJECTABLE(CardView)

void CardView::postConstruct() {
    listen(HudCardEvent::REPLAY_PLAYBACK_CARD, &CardView::onReplay);
    listen(StateEvent::SWITCH_STATE, &CardView::removeCard);
    listen(MatchEvent::RESET, &CardView::removeCard);
}

void CardView::onReplay(const HandCard& played) {
    const auto hand = played ? findHud<CardsHudView>(*views_) : nullptr;
    const auto card = hand ? hand->find(played) : nullptr;
    if (!card) return;
    showCard(card->spellName, played, card->boundsIn(nullptr));
    card->setVisible(false);
}

void CardView::showCard(const std::string& name, const HandCard& card,
                        const platform::Rectangle& from, Done shown) {
    removeCard();
    feedback_->instantFinish();
    sound_->playSound(SoundKey::CARD_HOLD);
    card_ = HeldCard(pool_->request(name, card, {}));
    views_->addToWindowView(card_.get());
    origin_ = {.x = from.x + from.width / 2,
               .y = from.y + from.height / 2,
               .scale = from.height / CardSprite::HEIGHT};
    card_->setPlace(origin_);
    const auto& screen = scaling_->screen();
    const double scale = scaling_->scaleX();
    tweener_->to(card_.get(), 0.25,
                 {{platform::SCALE, scale},
                  {platform::X, screen.x + screen.width / 2},
                  {platform::Y, screen.y + screen.height / 2}},
                 {.onComplete = life_.guard(shown ? std::move(shown) : [] {})});
}

void CardView::dismissCard() {
    if (!card_) return;
    card_->setTouchable(false);
    sound_->playSound(SoundKey::CLICK_CARD_REVERSE);
    card_->killTweens();
    tweener_->to(
        card_.get(), 0.2,
        {{platform::SCALE, origin_.scale}, {platform::X, origin_.x}, {platform::Y, origin_.y}},
        {.onComplete = life_.guard([this] { removeCard(); })});
}

void CardView::removeCard() {
    if (!card_) return;
    card_->killTweens();
    card_.release();
}

void CardView::slideCardTo(platform::Point stage, Done done) {
    if (!card_) return done();
    feedback_->slideCardTo(std::move(card_), stage, std::move(done));
}

}  // namespace quill

#include "client/views/hand/CardView.h"

#include <cmath>
#include <numbers>

#include "client/controller/StateEvent.h"
#include "client/controller/ViewController.h"
#include "client/core/controls/HudCardEvent.h"
#include "client/framework/display/UIScaling.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/views/cards/CardPool.h"
#include "client/views/cards/DrawCard.h"
#include "client/views/hand/CardsHudView.h"
#include "client/views/sides/DeckPlaces.h"
#include "client/views/sides/FindHud.h"
#include "platform/display/Scale.h"
#include "rules/state/match/MatchEvent.h"

namespace quill {

INJECTABLE(CardPlayFeedback)
INJECTABLE(CardView)

platform::Point CardPlayFeedback::bend(platform::Point from, platform::Point to, double part) {
    const double aside = std::atan2(from.y - to.y, from.x - to.x) + std::numbers::pi / 2;
    const double way = part * std::hypot(from.x - to.x, from.y - to.y);
    return {(from.x + to.x) / 2 + way * std::cos(aside),
            (from.y + to.y) / 2 + way * std::sin(aside)};
}

HeldCard CardPlayFeedback::lay(const std::string& name, const HandCard& card,
                               const CardOptions& options, const CardPlace& place) {
    HeldCard laid(pool_->request(name, card, options));
    views_->addBelowWindowView(laid.get());
    views_->settleTouches(laid.get(), false);
    laid->setPlace(place);
    return laid;
}

void CardPlayFeedback::reveal(const HandCard& card, std::string_view owner,
                              const CardScreenPosition& from) {
    constexpr platform::Point SEEN{200, 200};  // from the middle of the upper edge
    constexpr double SCALE = 0.8, TURN = 0.15;
    const double size = scaling_->scaleX();
    const auto shown = std::make_shared<HeldCard>(
        lay(card->name, nullptr, {.owner = std::string(owner), .fromPlay = true},
            {.x = from.screenPt.x,
             .y = from.screenPt.y,
             .rotation = TURN,
             .scale = from.height > 0 ? from.height / CardSprite::HEIGHT : size}));
    const auto& screen = scaling_->screen();
    tweener_->to(shown->get(), 0.6,
                 {{platform::X, screen.x + screen.width / 2 + SEEN.x * size},
                  {platform::Y, screen.y + SEEN.y * size},
                  {platform::ROTATION, 0},
                  {platform::SCALE, SCALE * size}});
    tweener_->to(shown->get(), 0.3, {{platform::ALPHA, 0}},
                 {.delay = 1.4, .onComplete = [shown] { shown->release(); }});
}

void CardPlayFeedback::slideCardTo(HeldCard card, platform::Point stage, Done done) {
    constexpr double SCALE = 0.3, BEND = 0.1;
    instantFinish();
    sliding_ = std::move(card);
    done_ = std::move(done);
    const double scale = SCALE * scaling_->scaleX();
    const platform::Point middle = bend({sliding_->x(), sliding_->y()}, stage, BEND);
    views_->addBelowWindowView(sliding_.get());
    views_->settleTouches(sliding_.get(), false);
    sliding_->killTweens();
    tweener_->to(sliding_.get(), 0.1,
                 {{platform::ROTATION, 0}, {platform::SCALE, scale}, {platform::ALPHA, 0.75}},
                 {.ease = platform::Ease::SINE_IN});
    tweener_->to(
        sliding_.get(), 0.35, {{platform::X, stage.x, middle.x}, {platform::Y, stage.y, middle.y}},
        {.ease = platform::Ease::SINE_OUT, .onComplete = life_.guard([this] { instantFinish(); })});
}

void CardPlayFeedback::instantFinish() {
    sliding_.release();
    if (const Done done = std::exchange(done_, nullptr)) done();
}

void CardPlayFeedback::slideCardAway(HeldCard card, Done done) {
    if (!card) return done();
    const auto leaving = std::make_shared<HeldCard>(std::move(card));
    tweener_->to(leaving->get(), 0.1, {{platform::ALPHA, 0}},
                 {.delay = 0.3, .onComplete = [leaving, done = std::move(done)] {
                      leaving->release();
                      done();
                  }});
}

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

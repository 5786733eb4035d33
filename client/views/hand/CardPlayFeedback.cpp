#include "client/views/hand/CardPlayFeedback.h"

#include <cmath>
#include <numbers>

#include "client/controller/ViewController.h"
#include "client/framework/display/UIScaling.h"
#include "client/views/cards/CardPool.h"
#include "client/views/cards/DrawCard.h"
#include "client/views/sides/DeckPlaces.h"
#include "platform/display/Scale.h"

namespace quill {

INJECTABLE(CardPlayFeedback)

platform::Point CardPlayFeedback::bend(platform::Point from, platform::Point to, double part) {
    const double aside = std::atan2(from.y - to.y, from.x - to.x) + std::numbers::pi / 2;
    const double way = part * std::hypot(from.x - to.x, from.y - to.y);
    return {(from.x + to.x) / 2 + way * std::cos(aside),
            (from.y + to.y) / 2 + way * std::sin(aside)};
}

HeldCard CardPlayFeedback::lay(const std::string& name, const HandCard& card,
                               const CardOptions& options, const CardPlace& place) {
    HeldCard laid(pool_->request(name, card, options));
    views_->addToMainView(laid.get());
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
    views_->addToMainView(sliding_.get());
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

}  // namespace quill

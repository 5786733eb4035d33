#include "client/views/hand/CardPlayFeedback.h"

#include <cmath>
#include <numbers>

#include "client/controller/ViewController.h"
#include "client/framework/display/UIScaling.h"
#include "platform/display/Scale.h"

namespace quill {

INJECTABLE(CardPlayFeedback)

platform::Point CardPlayFeedback::bend(platform::Point from, platform::Point to, double part) {
    const double aside = std::atan2(from.y - to.y, from.x - to.x) + std::numbers::pi / 2;
    const double way = part * std::hypot(from.x - to.x, from.y - to.y);
    return {(from.x + to.x) / 2 + way * std::cos(aside),
            (from.y + to.y) / 2 + way * std::sin(aside)};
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

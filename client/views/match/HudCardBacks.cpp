#include "client/views/match/HudCardBacks.h"

#include <algorithm>

namespace quill {

INJECTABLE(HudCardBacks)

namespace {

constexpr double STEP = 23;
constexpr double HEIGHT = 24;
constexpr double COMING = 0.6;  // seconds
constexpr double LIFTING = 0.35;
constexpr double LOWERING = 0.1;

}  // namespace

platform::Point HudCardBacks::home(int index) const {
    return {STEP * (index - count() + 0.5), HEIGHT / 2};
}

void HudCardBacks::moveHome(int index, double seconds, platform::Ease ease) {
    const auto& card = cards_[index];
    const auto place = home(index);
    tweener_->stop(*card);
    tweener_->to(card, seconds,
                 {{platform::X, place.x},
                  {platform::Y, place.y},
                  {platform::SCALE_X, scale_.x},
                  {platform::SCALE_Y, scale_.y}},
                 {.ease = ease});
}

void HudCardBacks::setCount(int count, const platform::Point* source) {
    count = std::max(count, 0);
    if (count == this->count()) return;
    for (; this->count() > count; cards_.pop_back()) cards_.back()->removeFromParent(true);
    const int old = this->count();
    while (this->count() < count) {
        cards_.push_back(centre(addImage(key_)));
        scale_ = {cards_.back()->scaleX(), cards_.back()->scaleY()};
    }
    for (int i = 0; i < count; ++i) {
        const auto place = i < old || !source ? home(i) : stageToLocal(*source);
        if (i >= old) cards_[i]->moveTo(place.x, place.y);
        moveHome(i, COMING, platform::Ease::CIRCULAR_OUT);
    }
    lifted_.reset();
}

void HudCardBacks::lift(int index) {
    if (index < 0 || index >= count()) return;
    lowerAll();
    const auto& card = cards_[index];
    tweener_->stop(*card);
    tweener_->to(card, LIFTING,
                 {{platform::SCALE_X, scale_.x * 1.5},
                  {platform::SCALE_Y, scale_.y * 1.3},
                  {platform::Y, home(index).y + 7}});
    setIndex(*card, count() - 1);
    lifted_ = card;
}

void HudCardBacks::lower(int index) {
    if (index >= 0 && index < count() && cards_[index] == lifted_.lock()) {
        moveHome(index, LOWERING, platform::Ease::QUAD_OUT);
    }
}

void HudCardBacks::lowerAll() {
    for (int i = 0; i < count(); ++i) lower(i);
    lifted_.reset();
}

platform::Rectangle HudCardBacks::played() const {
    if (const auto card = lifted_.lock()) return card->boundsIn(nullptr);
    const auto place = localToStage({-STEP * count(), HEIGHT});
    return {place.x, place.y, STEP, HEIGHT};
}

}  // namespace quill

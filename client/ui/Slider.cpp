#include "client/ui/Slider.h"

#include <algorithm>

#include "platform/display/Touch.h"

namespace quill {

INJECTABLE(Slider)

namespace {

constexpr double MARGIN = 20;  // at each end of the line
constexpr double SNAIL_Y = 12;

}  // namespace

void Slider::postConstruct() {
    track_ = addImage("optionsSlider");
    snail_ = centre(addImage("optionsSlideThing", 0, SNAIL_Y));
    setValue(value_);
    events().listen(platform::TOUCH, life(), this, &Slider::onTouch);
}

void Slider::setValue(double value) {
    value_ = std::clamp(value, 0.0, 1.0);
    snail_->setX(MARGIN + value_ * (track_->width() - 2 * MARGIN));
}

void Slider::onTouch(const platform::TouchEvent& event) {
    const auto* touch = event.on(*this);
    if (!touch || touch->phase == platform::TouchPhase::HOVER) return;
    const double before = value_;
    setValue((stageToLocal(touch->stage).x - MARGIN) / (track_->width() - 2 * MARGIN));
    if (value_ != before && moved_) moved_(value_);
}

}  // namespace quill

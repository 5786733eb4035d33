#include "client/views/popups/DrawNotificationIcon.h"

#include "base/Injector.h"

namespace quill {

INJECTABLE(StartScreenNotification)
INJECTABLE(DrawNotificationIcon)

namespace {

constexpr double TOP = 9;  // of the digits
constexpr double SIZE = 24;
constexpr double NARROW = 19;         // two digits are wider than the disc
constexpr double BETWEEN_PULSES = 4;  // seconds

}  // namespace

void StartScreenNotification::postConstruct() {
    const double width = addImage(picture_)->width();
    text_ = addText({}, -3, TOP, {.size = SIZE, .width = width});
    setTouchable(false);
    setVisible(false);
}

void StartScreenNotification::setAmount(std::int32_t amount) {
    const std::string digits = std::to_string(amount);
    const double size = digits.size() > 1 ? NARROW : SIZE;
    text_->setText(digits);
    text_->setSize(size);
    text_->setY(TOP + (SIZE - size) / 2);
    setVisible(amount > 0);
}

void StartScreenNotification::letPulse() {
    keepPlace(*this, Dock::CENTER);
    after(BETWEEN_PULSES, &StartScreenNotification::pulse);
}

void StartScreenNotification::pulse() {
    constexpr double LARGE = 1.3;
    if (visible()) {
        tweener_->to(shared_from_this(), 0.25,
                     {{platform::SCALE_X, LARGE}, {platform::SCALE_Y, LARGE}},
                     {.ease = platform::Ease::SINE_OUT, .legs = 4});
    }
    after(BETWEEN_PULSES, &StartScreenNotification::pulse);
}

std::shared_ptr<StartScreenNotification> DrawNotificationIcon::build(std::string_view key) const {
    return injector_->instantiate<StartScreenNotification>(key);
}

}  // namespace quill

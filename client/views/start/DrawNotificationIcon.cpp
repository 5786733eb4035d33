#include "client/views/start/DrawNotificationIcon.h"

#include "base/Injector.h"

namespace quill {

INJECTABLE(StartScreenNotification)
INJECTABLE(DrawNotificationIcon)

void StartScreenNotification::postConstruct() {
    setTouchable(false);
    setVisible(false);
}

void StartScreenNotification::setBackground(std::string_view key) {
    const double width = addImage(key)->width();
    text_ = addText({}, -3, 9, {.width = width});
}

void StartScreenNotification::setAmount(std::int32_t amount) {
    constexpr double SIZE = 24;
    constexpr double NARROW = 19;  // two digits are wider than the disc
    const std::string digits = std::to_string(amount);
    auto format = text_->format();
    format.size = digits.size() > 1 ? NARROW : SIZE;
    text_->setFormat(format);
    text_->setY(9 + (SIZE - format.size) / 2);
    text_->setText(digits);
    setVisible(amount > 0);
}

std::shared_ptr<StartScreenNotification> DrawNotificationIcon::build(std::string_view key) const {
    const auto icon = injector_->instantiate<StartScreenNotification>();
    icon->setBackground(key);
    return icon;
}

}  // namespace quill

/*
 * Draws a small count on a picture, hidden until there is something to show. setAmount() sets the
 * digits and decides on visibility, while showDot() shows the bare picture at a smaller scale.
 * letPulse() starts a chain of timers that renews itself, so it is meant to be called once.
 */
#include "client/views/popups/DrawNotificationIcon.h"

#include "base/Injector.h"

namespace quill {

INJECTABLE(StartScreenNotification)
INJECTABLE(DrawNotificationIcon)

namespace {

constexpr double TOP = 9;                 // of the digits
constexpr double SIZES[] = {24, 19, 15};  // the more digits, the smaller
constexpr std::int32_t MOST = 99;
constexpr double BETWEEN_PULSES = 4;  // seconds

}  // namespace

void StartScreenNotification::postConstruct() {
    stud_ = turnAboutMiddle(addImage(picture_));
    const double width = stud_->width();
    text_ = addText({}, -3, TOP, {.size = SIZES[0], .width = width});
    setTouchable(false);
    setVisible(false);
}

void StartScreenNotification::setAmount(std::int32_t amount) {
    const std::string count = amount > MOST ? std::to_string(MOST) + "+" : std::to_string(amount);
    // One more character takes the next size: 7 gets 24, 42 gets 19, and 120 becomes 99+ and gets
    // 15.
    const double size = SIZES[count.size() - 1];
    text_->setText(count);
    text_->setSize(size);
    // Smaller digits move down by half of what they lost: size 19 gives 9 + 2.5 = 11.5.
    text_->setY(TOP + (SIZES[0] - size) / 2);
    setVisible(amount > 0);
}

void StartScreenNotification::showDot() {
    constexpr double SMALL = 0.65;
    // This multiplies the present scale, so a second call would shrink the stud again.
    stud_->setScale(SMALL * stud_->scaleX());
    setVisible(true);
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
    // The timer is set again even while the count is hidden, so the beat goes on once it shows.
    after(BETWEEN_PULSES, &StartScreenNotification::pulse);
}

std::shared_ptr<StartScreenNotification> DrawNotificationIcon::build(std::string_view key) const {
    return injector_->instantiate<StartScreenNotification>(key);
}

}  // namespace quill

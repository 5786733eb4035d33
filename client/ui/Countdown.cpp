/*
 * Shows the time left until a fixed end, so that late ticks don't add up.
 */
#include "client/ui/Countdown.h"

#include <cmath>

#include "platform/tween/Clock.h"

namespace quill {

INJECTABLE(Countdown)

void Countdown::postConstruct() { text_ = addLabel("", 0, 0, style_); }

void Countdown::start(double seconds, Click over) {
    end_ = clock_->seconds() + seconds;
    over_ = std::move(over);
    tick();
}

void Countdown::tick() {
    constexpr double ROUNDING = 1e-3;
    const double left = std::max(0.0, end_ - clock_->seconds());
    text_->setText(words_(std::floor(left + ROUNDING)));
    if (left > ROUNDING) {
        // Waits for the next whole second: 2.4 left shows 2 and waits 0.4.
        const double part = left - std::floor(left);
        return restart(part > ROUNDING ? part : 1, &Countdown::tick);
    }
    cancel(&Countdown::tick);
    // Emptied before the call, so that the callback may start a new countdown.
    if (const Click over = std::exchange(over_, nullptr)) over();
}

}  // namespace quill

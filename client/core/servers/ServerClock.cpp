/*
 * Keeps the distance between the server's time and the device's running clock, and adds that clock
 * back when asked.
 */
#include "client/core/servers/ServerClock.h"

#include "base/ClassInfo.h"
#include "platform/tween/Clock.h"

namespace quill {

INJECTABLE(ServerClock)

double ServerClock::now() const {
    return ahead_ > 0 ? ahead_ + clock_->seconds() : double(clock_->wallTime()) / 1000;
}

// Told 1000 when the running clock shows 40, it stores 960; at 55, now() gives 1015.
void ServerClock::set(double seconds) { ahead_ = seconds > 0 ? seconds - clock_->seconds() : 0; }

}  // namespace quill

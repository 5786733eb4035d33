#pragma once

#include "base/Inject.h"

namespace platform {
class Clock;
}

namespace quill {

/// The date by the server's clock, which decides what is on offer, whatever this device believes.
class ServerClock {
public:
    /// Seconds since 1970. Until the server has told its time, the device's date must do.
    double now() const;
    /// The server says what time it is: "serverTime" of "authenticated". 0 when it doesn't.
    void set(double seconds);

private:
    Inject<platform::Clock> clock_;
    double ahead_ = 0;  // of this device's running clock
};

}  // namespace quill

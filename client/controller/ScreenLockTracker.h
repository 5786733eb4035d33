#pragma once

#include <cstdint>

namespace quill {

class ViewController;

/// Why the screens take no touches.
enum class Lock {
    WAIT,  // for a server or a load; the player sees that they wait when it takes long
    SHOW,  // something moves, or says by itself what is going on
};

/// The shared input lock: while its count is above 0, the screens take no touches.
class ScreenLockTracker {
public:
    explicit ScreenLockTracker(ViewController& control) : control_(&control) {}

    bool isLocked() const { return count_ > 0; }
    bool isWaitedFor() const { return waits_ > 0; }
    void lock(Lock why = Lock::SHOW) { change(1, why); }
    void unlock(Lock why = Lock::SHOW) { change(-1, why); }
    /// Voids all counts; later calls do nothing.
    void dispose();

private:
    void change(std::int32_t by, Lock why);

    ViewController* control_;
    std::int32_t count_ = 0;
    std::int32_t waits_ = 0;  // of them
};

}  // namespace quill

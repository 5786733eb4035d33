#pragma once

#include <cstdint>

namespace quill {

class ViewController;

/// The shared input lock: while its count is above 0, the screens take no touches.
class ScreenLockTracker {
public:
    explicit ScreenLockTracker(ViewController& control) : control_(&control) {}

    bool isLocked() const { return count_ > 0; }
    void lock() { change(1); }
    void unlock() { change(-1); }
    /// Voids all counts; later calls do nothing.
    void dispose();

private:
    void change(std::int32_t by);

    ViewController* control_;
    std::int32_t count_ = 0;
};

}  // namespace quill

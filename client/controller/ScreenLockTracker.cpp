/*
 * Counts locks and tells the view controller after each change, until dispose cuts the tie.
 */
#include "client/controller/ScreenLockTracker.h"

#include "client/controller/ViewController.h"

namespace quill {

void ScreenLockTracker::change(std::int32_t by, Lock why) {
    if (!control_) return;
    count_ += by;
    // Counted within count_, so unlock must name lock's reason.
    if (why == Lock::WAIT) waits_ += by;
    control_->updateLocks();
}

void ScreenLockTracker::dispose() {
    count_ = 0;
    waits_ = 0;
    control_ = nullptr;
}

}  // namespace quill

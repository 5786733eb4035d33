/*
 * Strikes awaited names off a list and fires when the last one goes, emptying the object before
 * the callback runs, so that the callback can already add items for a new round.
 */
#include "base/MultiLoadCallback.h"

#include <algorithm>
#include <utility>

namespace quill {

void MultiLoadCallback::add(std::string_view item) {
    items_.emplace_back(item);
    used_ = true;
}

bool MultiLoadCallback::completeItem(std::string_view item) {
    const auto found = std::find(items_.begin(), items_.end(), item);
    if (found == items_.end()) return false;
    items_.erase(found);
    if (items_.empty()) fire();
    return true;
}

void MultiLoadCallback::flushIfUnused() {
    // After a finished round used_ is false again, but the callback is gone, so a late call does
    // nothing.
    if (!used_) fire();
}

void MultiLoadCallback::reset() {
    callback = nullptr;
    items_.clear();
    used_ = false;
}

void MultiLoadCallback::fire() {
    // The callback may use or destroy this object.
    const auto done = std::exchange(callback, nullptr);
    reset();
    if (done) done();
}

}  // namespace quill

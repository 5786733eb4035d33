#include "platform/display/AnimationClock.h"

#include <algorithm>

namespace platform {

void AnimationClock::add(const std::shared_ptr<Animated>& animated) {
    if (!has(*animated)) animated_.push_back(animated);
}

void AnimationClock::remove(const Animated& animated) {
    // Forgotten in the next step, which may be running now.
    for (auto& one : animated_) {
        if (one.lock().get() == &animated) one.reset();
    }
}

bool AnimationClock::has(const Animated& animated) const {
    return std::any_of(animated_.begin(), animated_.end(),
                       [&](const auto& one) { return one.lock().get() == &animated; });
}

void AnimationClock::advance(double seconds) {
    const double step = std::min(seconds, 0.1);
    for (std::size_t i = 0, count = animated_.size(); i < count; ++i) {
        if (const auto animated = animated_[i].lock()) animated->advance(step);
    }
    std::erase_if(animated_, [](const auto& one) { return one.expired(); });
}

}  // namespace platform

#include "platform/display/AnimationClock.h"

#include <algorithm>
#include <utility>

namespace platform {

void AnimationClock::add(const std::shared_ptr<Animated>& animated, Pace pace) {
    if (!has(*animated)) entries_.push_back({animated, pace});
}

void AnimationClock::remove(const Animated& animated) {
    // Forgotten in the next step, which may be running now.
    for (auto& entry : entries_) {
        if (entry.animated.lock().get() == &animated) entry.animated.reset();
    }
}

bool AnimationClock::has(const Animated& animated) const {
    return std::ranges::any_of(
        entries_, [&](const Entry& entry) { return entry.animated.lock().get() == &animated; });
}

void AnimationClock::advance(double seconds) {
    constexpr double CALM_STEP = 0.049;  // a little less than three frames
    const double step = std::min(seconds, 0.1);
    calmTime_ += step;
    const double calmStep = calmTime_ < CALM_STEP ? 0 : std::exchange(calmTime_, 0);
    for (std::size_t i = 0, count = entries_.size(); i < count; ++i) {
        const bool isCalm = entries_[i].pace == Pace::CALM;
        if (isCalm && calmStep == 0) continue;
        if (const auto animated = entries_[i].animated.lock())
            animated->advance(isCalm ? calmStep : step);
    }
    std::erase_if(entries_, [](const Entry& entry) { return entry.animated.expired(); });
}

}  // namespace platform

#pragma once

#include <algorithm>

namespace quill {

/// How long to wait before something is tried again: longer each time, until it has worked.
class GrowingPause {
public:
    /// In seconds; each pause is so many times longer than the one before it.
    explicit GrowingPause(double first, double longest, double growth = 2)
        : first_(first), longest_(longest), growth_(growth), next_(first) {}

    double next() {
        const double pause = next_;
        next_ = std::min(next_ * growth_, longest_);
        return pause;
    }
    double length() const { return next_; }  // of the next one
    void reset() { next_ = first_; }

private:
    double first_;
    double longest_;
    double growth_;
    double next_;
};

}  // namespace quill

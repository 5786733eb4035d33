#pragma once

#include <functional>

#include "client/ui/Group.h"

namespace platform {
struct TouchEvent;
}

namespace quill {

/// A line along which the player draws a snail, from 0 to 1.
class Slider : public Group {
public:
    using Moved = std::function<void(double value)>;

    Slider(double value, Moved moved) : value_(value), moved_(std::move(moved)) {}
    void postConstruct();

    double value() const { return value_; }
    void setValue(double value);

private:
    void onTouch(const platform::TouchEvent& event);

    double value_;
    Moved moved_;
    std::shared_ptr<platform::Image> track_;
    std::shared_ptr<platform::Image> snail_;
};

}  // namespace quill

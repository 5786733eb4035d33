#pragma once

#include <map>
#include <memory>

#include "base/Inject.h"

namespace platform {
class Clock;
class DisplayObject;
class Random;
}  // namespace platform

namespace quill {

/// Shakes display objects and leaves them where they belong.
class ShakeObject {
public:
    struct Options {
        double time = 0.4;   // seconds
        double amount = 15;  // pixels, and hundredths of a radian
        bool horizontal = false;
    };
    void shake(const std::shared_ptr<platform::DisplayObject>& object) { shake(object, Options()); }
    void shake(const std::shared_ptr<platform::DisplayObject>& object, Options options);

private:
    Inject<platform::Clock> clock_;
    Inject<platform::Random> random_;
    std::map<const platform::DisplayObject*, std::weak_ptr<void>> running_;
};

}  // namespace quill

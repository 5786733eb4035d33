#pragma once

#include "base/Inject.h"

namespace platform {
class Runtime;
}

namespace quill {

class PlatformConstants;

/// Whether the client stops while nobody sees it. Desktop builds go on.
class StopEverythingOnDeactivateStrategy {
public:
    bool shouldBeStopped() const;

private:
    Inject<PlatformConstants> platform_;
    Inject<platform::Runtime> runtime_;
};

}  // namespace quill

#pragma once

#include "framework/injector/Inject.h"

namespace platform {
class Runtime;
}

namespace client {

class PlatformConstants;

/// Whether the client stops while nobody sees it. Desktop builds go on.
class StopEverythingOnDeactivateStrategy {
public:
    bool shouldBeStopped() const;

private:
    Inject<PlatformConstants> platform_;
    Inject<platform::Runtime> runtime_;
};

}  // namespace client

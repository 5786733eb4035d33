#include "framework/app/StopEverythingOnDeactivateStrategy.h"

#include "framework/app/localConfig/PlatformConstants.h"
#include "platform/app/Runtime.h"

namespace client {

INJECTABLE(StopEverythingOnDeactivateStrategy)

bool StopEverythingOnDeactivateStrategy::shouldBeStopped() const {
    return !platform_->isPC() && runtime_->osName().find("Mac OS") == std::string::npos;
}

}  // namespace client

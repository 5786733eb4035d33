#include "client/framework/app/StopEverythingOnDeactivateStrategy.h"

#include "client/framework/config/PlatformConstants.h"
#include "platform/app/Runtime.h"

namespace quill {

INJECTABLE(StopEverythingOnDeactivateStrategy)

bool StopEverythingOnDeactivateStrategy::shouldBeStopped() const {
    return !platform_->isPC() && runtime_->osName().find("Mac OS") == std::string::npos;
}

}  // namespace quill

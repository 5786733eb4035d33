#include "framework/app/StopEverythingOnDeactivateStrategy.h"

#include "framework/app/localConfig/Config.h"
#include "platform/app/Runtime.h"

namespace client {

INJECTABLE(StopEverythingOnDeactivateStrategy)

bool StopEverythingOnDeactivateStrategy::shouldBeStopped() const {
    return !config_->pc() && runtime_->osName().find("Mac OS") == std::string::npos;
}

}  // namespace client

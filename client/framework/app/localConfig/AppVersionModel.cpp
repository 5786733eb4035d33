#include "framework/app/localConfig/AppVersionModel.h"

#include "framework/app/localConfig/LocalConfig.h"
#include "framework/app/localConfig/PlatformConstants.h"
#include "framework/debug/Debug.h"

namespace client {

INJECTABLE(AppVersionModel)
INJECTABLE(PlatformConstants)

void AppVersionModel::postConstruct() {
    version_ = localConfig_->getAppVersion();
    if (!version_.empty()) debug_->trace("LOADING APP VERSION # " + version_);
}

}  // namespace client

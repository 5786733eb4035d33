#include "client/framework/config/AppVersionModel.h"

#include "base/Debug.h"
#include "client/framework/config/LocalConfig.h"
#include "client/framework/config/PlatformConstants.h"

namespace quill {

INJECTABLE(AppVersionModel)
INJECTABLE(PlatformConstants)

void AppVersionModel::postConstruct() {
    version_ = localConfig_->getAppVersion();
    if (!version_.empty()) debug_->trace("LOADING APP VERSION # " + version_);
}

}  // namespace quill

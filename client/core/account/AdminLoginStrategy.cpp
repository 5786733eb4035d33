#include "client/core/account/AdminLoginStrategy.h"

#include "client/core/account/User.h"
#include "client/framework/config/BuildSettings.h"
#include "client/framework/config/Config.h"

namespace quill {

INJECTABLE(AdminLoginStrategy)

bool AdminLoginStrategy::enabled() {
    const std::string name = user_->userName();
    return !name.empty() && !config_->devMode && isListed(name, settings_->administrators);
}

}  // namespace quill

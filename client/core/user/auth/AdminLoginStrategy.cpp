#include "core/user/auth/AdminLoginStrategy.h"

#include "core/user/User.h"
#include "framework/app/localConfig/BuildSettings.h"
#include "framework/app/localConfig/Config.h"

namespace client {

INJECTABLE(AdminLoginStrategy)

bool AdminLoginStrategy::enabled() {
    const std::string name = user_->userName();
    return !name.empty() && !config_->devMode && isListed(name, settings_->administrators);
}

}  // namespace client

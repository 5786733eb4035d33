#include "core/user/auth/DesktopStore.h"
#include "core/user/auth/MaintainAuthentication.h"
#include "core/user/auth/UserLoginPendingState.h"
#include "framework/app/Configurations.h"

namespace client {

ConfigureAuth::ConfigureAuth(App& app) : AppConfiguration(app) {
    selfStart<UserLoginPendingState>();
    selfStart<MaintainAuthentication>();
    selfStart<DesktopStore>();
}

}  // namespace client

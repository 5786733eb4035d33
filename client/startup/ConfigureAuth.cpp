/*
 * Names three account classes for self start. All the work happens in the constructor, so a
 * temporary ConfigureAuth is enough to apply it.
 */
#include "client/core/account/DesktopStore.h"
#include "client/core/account/MaintainAuthentication.h"
#include "client/core/account/UserLoginPendingState.h"
#include "client/startup/Configurations.h"

namespace quill {

ConfigureAuth::ConfigureAuth(App& app) : AppConfiguration(app) {
    selfStart<UserLoginPendingState>();
    selfStart<MaintainAuthentication>();
    selfStart<DesktopStore>();
}

}  // namespace quill

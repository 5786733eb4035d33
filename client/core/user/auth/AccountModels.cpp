#include "core/user/auth/AuthenticationTypeModel.h"
#include "core/user/auth/DesktopStore.h"
#include "core/user/auth/UserLoginPendingState.h"
#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(AuthenticationTypeModel)
INJECTABLE(DesktopStore)
INJECTABLE(UserLoginPendingState)

}  // namespace client

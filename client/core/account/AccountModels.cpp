#include "base/ClassInfo.h"
#include "client/core/account/AuthenticationTypeModel.h"
#include "client/core/account/DesktopStore.h"
#include "client/core/account/UserLoginPendingState.h"

namespace quill {

INJECTABLE(AuthenticationTypeModel)
INJECTABLE(DesktopStore)
INJECTABLE(UserLoginPendingState)

}  // namespace quill

#include "core/user/settings/UserControlsStrategy.h"

#include "framework/app/localConfig/PlatformConstants.h"

namespace client {

INJECTABLE(UserControlsStrategy)

bool UserControlsStrategy::isMouse() const { return constants_->isPC(); }
bool UserControlsStrategy::rightClickTooltips() const { return constants_->rightClickTooltips(); }

}  // namespace client

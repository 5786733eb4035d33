#include "client/core/settings/UserControlsStrategy.h"

#include "client/framework/config/PlatformConstants.h"

namespace quill {

INJECTABLE(UserControlsStrategy)

bool UserControlsStrategy::isMouse() const { return constants_->isPC(); }
bool UserControlsStrategy::rightClickTooltips() const { return constants_->rightClickTooltips(); }

}  // namespace quill

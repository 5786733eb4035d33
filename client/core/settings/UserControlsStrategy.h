#pragma once

#include "base/Inject.h"

namespace quill {

class PlatformConstants;

/// How the player points at things.
class UserControlsStrategy {
public:
    bool isMouse() const;
    bool rightClickTooltips() const;

private:
    Inject<PlatformConstants> constants_;
};

}  // namespace quill

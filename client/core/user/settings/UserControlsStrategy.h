#pragma once

#include "framework/injector/Inject.h"

namespace client {

class PlatformConstants;

/// How the player points at things.
class UserControlsStrategy {
public:
    bool isMouse() const;
    bool rightClickTooltips() const;

private:
    Inject<PlatformConstants> constants_;
};

}  // namespace client

#pragma once

#include "base/Inject.h"
#include "client/framework/config/Config.h"

namespace quill {

/// What differs for the player between the desktop build and the others.
class PlatformConstants {
public:
    bool rightClickTooltips() const { return config_->pc(); }
    bool hoverRedTiles() const { return config_->pc(); }
    bool alwaysVerticalScroll() const { return config_->pc(); }
    bool isPC() const { return config_->pc(); }
    /// The key of a text.
    const char* tapToContinueKey() const {
        return config_->pc() ? "openPacks.tapToContinue.pc" : "openPacks.tapToContinue";
    }

private:
    Inject<Config> config_;
};

}  // namespace quill

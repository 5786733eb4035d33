#pragma once

#include "framework/app/localConfig/Config.h"
#include "framework/injector/Inject.h"

namespace client {

/// What differs for the player between the desktop build and the others.
class PlatformConstants {
public:
    bool rightClickTooltips() const { return config_->pc(); }
    bool hoverRedTiles() const { return config_->pc(); }
    bool pcNux() const { return config_->pc(); }
    bool alwaysVerticalScroll() const { return config_->pc(); }
    bool largeCardCollection() const { return config_->pc(); }
    bool isPC() const { return config_->pc(); }
    /// The key of a text.
    const char* tapToContinueKey() const {
        return config_->pc() ? "openPacks.tapToContinue.pc" : "openPacks.tapToContinue";
    }

private:
    Inject<Config> config_;
};

}  // namespace client

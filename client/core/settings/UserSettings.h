#pragma once

#include <cstdint>
#include <optional>

#include "base/BusListener.h"

namespace platform {
class NativeStage;
}

namespace quill {

class ILocalStorage;
class ISafeLocalStorage;

/// What the player has chosen for this device, whoever is logged in.
class UserSettings : public BusListener {
public:
    static constexpr const char* REPO = "userSettings";
    static constexpr const char* FULL_SCREEN = "fullScreen";

    // Whether pieces that can still act glow, or those that can't lose their colours.
    static constexpr std::int32_t UNIT_FEEDBACK_GREYSCALE = 0;
    static constexpr std::int32_t UNIT_FEEDBACK_GLOW = 1;

    /// Told after every load; who changes the style tells it too.
    static constexpr Event<> UNIT_FEEDBACK_UPDATE{"UserSettings.UNIT_FEEDBACK_UPDATE"};
    static constexpr Event<> LOADED{"userSettingsLoaded"};

    void postConstruct();

    bool fullScreen() const { return fullScreen_; }
    /// The window was opened as somebody has asked for; that holds until the player chooses.
    void keepScreenMode();
    void setFullScreenMode(bool fullScreen);
    bool isUnitFeedback(std::int32_t style) const { return unitFeedback_ == style; }
    void setUnitFeedback(std::int32_t style);

private:
    void load();

    Inject<ILocalStorage> storage_;
    Inject<ISafeLocalStorage> safeStorage_;
    Inject<platform::NativeStage> stage_;
    bool isLoaded_ = false;
    std::optional<bool> startedFull_;  // empty: as the player has chosen
    bool fullScreen_ = false;
    std::int32_t unitFeedback_ = UNIT_FEEDBACK_GREYSCALE;
};

}  // namespace quill

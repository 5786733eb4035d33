#pragma once

#include "client/controller/BusDispatcher.h"

namespace platform {
class NativeStage;
}

namespace quill {

class BoardDisplay;
class PlatformConstants;
class StateController;
class UserSettings;
class WindowController;

/// Gives the window of a desktop build the mode that the player has chosen, and draws everything
/// anew whenever that mode has changed.
class UpdateFullScreenMode : public BusDispatcher {
public:
    void postConstruct();
    void updateFullScreen();

private:
    void onSettings();
    void onModeChanged();
    void redraw();
    void redrawMatch();
    void onDisplayed();
    void reload();

    Inject<BoardDisplay> board_;
    Inject<PlatformConstants> platform_;
    Inject<platform::NativeStage> stage_;
    Inject<StateController> states_;
    Inject<UserSettings> settings_;
    Inject<WindowController> windows_;
};

}  // namespace quill

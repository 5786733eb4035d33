#pragma once

#include "client/controller/BusDispatcher.h"

namespace platform {
class NativeStage;
}

namespace quill {

class Debug;
class PlayerWait;
class StartGameDataLoader;
class StateController;
class UpdateFullScreenMode;
class UserSettings;
class WindowController;

/// Turns what menus and keys ask for into changes of the screen.
class MenuController : public BusDispatcher {
public:
    void postConstruct();

private:
    void onBack();
    void onEscape();
    /// False when nothing is open that one could go back from.
    bool goBack();
    void leaveFullScreen();
    void onReboot();

    Inject<Debug> debug_;
    Inject<UpdateFullScreenMode> fullScreen_;
    Inject<PlayerWait> wait_;
    Inject<platform::NativeStage> stage_;
    Inject<StartGameDataLoader> sessionData_;
    Inject<UserSettings> settings_;
    Inject<StateController> states_;
    Inject<WindowController> windows_;
};

}  // namespace quill

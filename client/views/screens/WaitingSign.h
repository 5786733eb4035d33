#pragma once

#include <memory>

#include "client/controller/BusDispatcher.h"

namespace platform {
class Container;
}

namespace quill {

class Injector;
class SocketMetaGameRequestManager;
class StateController;
class UIScaling;

/// Turns a wheel while the player has to wait for a server, so that nobody believes that the game
/// stands still.
class WaitingSign : public BusDispatcher {
public:
    void postConstruct();

private:
    void look();
    bool isPlayerWaiting() const;
    void onScaled();
    void show();
    void hide();

    Inject<Injector> injector_;
    Inject<SocketMetaGameRequestManager> meta_;
    Inject<StateController> states_;
    Inject<UIScaling> scaling_;
    double waited_ = 0;  // seconds
    std::shared_ptr<platform::Container> sign_;
};

}  // namespace quill

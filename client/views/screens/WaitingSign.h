#pragma once

#include <memory>

#include "client/controller/BusDispatcher.h"

namespace quill {

class Group;
class Injector;
class PlayerWait;
class StateController;
class UIScaling;

/// Turns a wheel while the player has to wait, so that nobody believes that the game stands still,
/// and offers the way out when there is one.
class WaitingSign : public BusDispatcher {
public:
    void postConstruct();

private:
    void look();
    bool isPlayerWaiting() const;
    void onScaled();
    void onArrived();
    void show();
    void hide();

    Inject<Injector> injector_;
    Inject<PlayerWait> wait_;
    Inject<StateController> states_;
    Inject<UIScaling> scaling_;
    double waited_ = 0;  // seconds
    std::shared_ptr<Group> sign_;
    std::shared_ptr<Group> wayOut_;
};

}  // namespace quill

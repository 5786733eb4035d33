#pragma once

#include "client/controller/BusDispatcher.h"

namespace platform {
class Container;
class Display;
}  // namespace platform

namespace quill {

class StateController;
class UIScaling;
class ViewController;

/// Turns the last screen over like a page. The next one lies below it, whole and alive, and takes
/// each tap from the first moment on.
class PageTurn : public BusDispatcher {
public:
    void postConstruct();

private:
    void onLeaving();
    bool isPageOfBook() const;
    std::shared_ptr<platform::Container> photograph() const;
    void turn();
    void remove();

    Inject<StateController> states_;
    Inject<UIScaling> scaling_;
    Inject<ViewController> views_;
    Inject<platform::Display> display_;
    std::shared_ptr<platform::Container> page_;  // null when none is being turned
};

}  // namespace quill

#pragma once

#include <string_view>

#include "base/BusListener.h"

namespace quill {

class Injector;
class WindowController;

/// The forced upgrade: once the servers have said that this build is too old, only the start screen
/// may be entered, until the application ends.
class OutOfDate : public BusListener {
public:
    void requireUpgrade();
    /// Shows the out-of-date window again when the state may not be entered.
    bool isAllowed(std::string_view state);

private:
    Inject<Injector> injector_;
    Inject<WindowController> windows_;
    bool locked_ = false;
};

}  // namespace quill

#include "controller/window/OutOfDate.h"

#include "controller/bus/States.h"
#include "controller/state/StateController.h"
#include "controller/window/WindowController.h"
#include "controller/window/WindowEvent.h"
#include "framework/injector/Injector.h"

namespace client {

INJECTABLE(OutOfDate)

void OutOfDate::requireUpgrade() {
    // Nobody is thrown out of a match; the next call comes soon enough.
    if (injector_->get<StateController>().inGame()) return;
    locked_ = true;
    windows_->showWindow(Windows::OUT_OF_DATE);
}

bool OutOfDate::isAllowed(std::string_view state) {
    if (!locked_ || state == States::START_SCREEN) return true;
    windows_->showWindow(Windows::OUT_OF_DATE);
    return false;
}

}  // namespace client

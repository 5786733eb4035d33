#include "client/controller/OutOfDate.h"

#include "base/Injector.h"
#include "client/controller/StateController.h"
#include "client/controller/States.h"
#include "client/controller/WindowController.h"
#include "client/controller/WindowEvent.h"

namespace quill {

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

}  // namespace quill

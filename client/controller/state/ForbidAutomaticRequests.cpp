#include "controller/state/ForbidAutomaticRequests.h"

#include "controller/bus/States.h"
#include "controller/state/StateController.h"

namespace client {

INJECTABLE(ForbidAutomaticRequests)

bool ForbidAutomaticRequests::isForbid() const {
    return states_->state() == States::SPLASH_SCREEN ||
           states_->pendingState() == States::SPLASH_SCREEN || !states_->firstStateLoaded();
}

}  // namespace client

/*
 * Forbids while the splash screen is current or pending, and until a first screen has been
 * displayed since startup.
 */
#include "client/controller/ForbidAutomaticRequests.h"

#include "client/controller/StateController.h"
#include "client/controller/States.h"

namespace quill {

INJECTABLE(ForbidAutomaticRequests)

bool ForbidAutomaticRequests::isForbid() const {
    return states_->state() == States::SPLASH_SCREEN ||
           states_->pendingState() == States::SPLASH_SCREEN || !states_->firstStateLoaded();
}

}  // namespace quill

#include "client/controller/GarbageCollectOnSwitchState.h"

#include <malloc.h>

#include "client/controller/StateEvent.h"
#include "client/controller/States.h"

namespace quill {

INJECTABLE(GarbageCollectOnSwitchState)

namespace {

// Less isn't worth a long frame: the next screen wants it back.
constexpr std::size_t MUCH = 96 << 20;  // bytes

}  // namespace

void GarbageCollectOnSwitchState::postConstruct() {
    listen(StateEvent::SWITCH_STATE, &GarbageCollectOnSwitchState::onSwitch);
}

void GarbageCollectOnSwitchState::onSwitch(const StateChange& change) {
    if (change.state != States::GAME) after(3, &GarbageCollectOnSwitchState::reclaim);
}

void GarbageCollectOnSwitchState::reclaim() {
    cancel(&GarbageCollectOnSwitchState::reclaim);
    if (mallinfo2().fordblks > MUCH) malloc_trim(0);
}

}  // namespace quill

#include <malloc.h>

#include "base/BusListener.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"

namespace quill {

/// Gives memory back to the system a while after the screens have changed. The match keeps its own.
class GarbageCollectOnSwitchState : public BusListener {
public:
    void postConstruct();

private:
    void onSwitch(const StateChange& change);
    void reclaim();
};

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

#include "client/core/collection/GoToDeckBuilder.h"

#include "base/FastEventBus.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"

namespace quill {

INJECTABLE(GoToDeckBuilder)

void GoToDeckBuilder::executeFromClick() {
    sound_->playSound(SoundKey::UI_NAVIGATE);
    fastBus_->send(StateEvent::SWITCH_STATE, {States::MY_CARDS});
}

}  // namespace quill

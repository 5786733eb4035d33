#include "core/game/gameplay/actions/PlaybackStateModel.h"

#include "controller/state/StateEvent.h"
#include "controller/state/States.h"
#include "framework/tween/TweenController.h"

namespace client {

INJECTABLE(PlaybackStateModel)

void PlaybackStateModel::postConstruct() {
    listen(StateEvent::SWITCH_STATE, &PlaybackStateModel::onSwitch);
}

void PlaybackStateModel::setPaused(bool paused) {
    if (paused == paused_) return;
    paused_ = paused;
    send(TweenControlEvent::UPDATE);
}

void PlaybackStateModel::onSwitch(const StateChange& change) {
    if (change.state != States::GAME) setPaused(false);
}

}  // namespace client

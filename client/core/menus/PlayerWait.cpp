#include "client/core/menus/PlayerWait.h"

#include "client/controller/AnswerWait.h"
#include "client/controller/StateController.h"
#include "client/controller/States.h"
#include "client/controller/View.h"
#include "client/controller/ViewController.h"
#include "client/controller/WindowController.h"
#include "client/core/matchmaking/RealtimeQueueManager.h"
#include "client/core/matchmaking/StartMatchEvent.h"
#include "client/core/matchmaking/StartRealTimeMatch.h"

namespace quill {

INJECTABLE(PlayerWait)

bool PlayerWait::isOn() const {
    return viewControl_->isWaitedFor() || match_->isAsking() || loadingWindow();
}

std::shared_ptr<View> PlayerWait::loadingWindow() const {
    const auto top = windows_->top();
    return top && !top->isLoaded() && !top->isClosing() ? top : nullptr;
}

/// A match that was made goes on without those who leave it here.
bool PlayerWait::isLoadingScreen() const {
    return states_->loading() && !states_->state().empty() &&
           states_->pendingState() != States::GAME;
}

bool PlayerWait::isAskingForMatch() const { return queue_->isAsking() || match_->isAsking(); }

bool PlayerWait::mayLeave() const {
    return isAskingForMatch() || isLoadingScreen() || loadingWindow() || answer_->isOn();
}

void PlayerWait::leave() {
    if (isAskingForMatch()) return send(StartMatchEvent::CANCEL_WAITING);
    if (isLoadingScreen()) return states_->cancel();
    if (const auto window = loadingWindow()) return windows_->hideWindow(window->name());
    answer_->leave();
}

}  // namespace quill

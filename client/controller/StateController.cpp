/*
 * Changes the screens. A switch or reload goes through begin, which gives up a running load, and
 * load, which makes the new screen and waits until it is loaded; onLoaded then makes the state
 * current and display puts the screen between the other layers. The screen lock is held from begin
 * until cleanUp, which runs on success and on cancellation alike. Requests that start are
 * recorded, so that the failure of one of them can cancel the load.
 */
#include "client/controller/StateController.h"

#include <algorithm>
#include <stdexcept>

#include "base/Injector.h"
#include "client/controller/Layers.h"
#include "client/controller/OutOfDate.h"
#include "client/controller/StateEvent.h"
#include "client/controller/StateMap.h"
#include "client/controller/States.h"
#include "client/controller/View.h"
#include "client/controller/ViewController.h"
#include "client/controller/WindowEvent.h"
#include "client/framework/http/RemoteRequest.h"
#include "client/framework/input/DoubleClicks.h"

namespace quill {

INJECTABLE(StateController)

namespace {

// Windows that belong to the screen from which they were opened.
constexpr const char* CLOSED_WITH_THE_SCREEN[] = {Windows::FRIENDS, Windows::CASTLE_SELECT};

}  // namespace

void StateController::postConstruct() {
    listen(StateEvent::SWITCH_STATE, &StateController::onSwitch);
    listen(StateEvent::RELOAD, &StateController::onReload);
    listen(HttpEvent::START_LOAD, &StateController::onRequest);
}

bool StateController::inGame() const { return state_ == States::GAME; }

void StateController::startup() {
    const auto layer = [](auto& view) { return view.shared_from_this(); };
    auto& behind = injector_->get<BehindScreenView>();
    viewControl_->addToMainView(layer(behind));
    viewControl_->addToMainView(layer(viewControl_->getWindowView()));
    viewControl_->addToMainView(layer(viewControl_->getTransitionView()));
    // Index 0 puts it below whatever the main view already holds.
    viewControl_->getMainView().setIndex(behind, 0);
    if (state_.empty() && !loading_) send(StateEvent::SWITCH_STATE, {States::SPLASH_SCREEN});
    started_ = true;
    firstStateLoaded_ = false;
}

void StateController::onSwitch(const StateChange& change) { goToState(change.state); }

void StateController::goToState(const std::string& name) {
    if (name.empty()) throw std::invalid_argument("null state");
    // Only a switch stops here; a reload goes straight to begin, so it can load the current screen
    // anew.
    if (name == state_) return;
    if (!outOfDate_->isAllowed(name)) {
        endLoadingForThis();
        return;
    }
    begin(name);
}

void StateController::onReload(const StateChange& change) {
    begin(change.state.empty() ? state_ : change.state);
}

void StateController::begin(const std::string& name) {
    // A screen that doesn't exist must leave everything as it is.
    if (!screens_->has(name)) throw std::invalid_argument("no screen for state " + name);
    const std::string abandoned = std::exchange(pendingState_, name);
    clearRecords();
    beginLoadingForThis();
    if (loading_) {
        abandon(abandoned);
        // abandon has cleared the name, and its listeners may have set another.
        pendingState_ = name;
    } else {
        prevState_ = state_;
    }
    // Who heard of the abandoned load may have begun another one.
    dropPendingScreen();
    load();
}

void StateController::load() {
    loading_ = true;
    // Abandoning a load gave the hold back, so it is taken again here. Otherwise the hold from
    // begin still stands and this does nothing.
    beginLoadingForThis();
    try {
        pendingScreen_ = screens_->get(pendingState_);
    } catch (...) {
        // A screen that can't be made counts as a cancelled load: the lock is released and
        // listeners hear of it before the error goes on to the caller.
        cancel();
        throw;
    }
    if (pendingScreen_->isLoaded()) {
        onLoaded();
    } else {
        pendingScreen_->events().listen(View::LOADED, life_, this, &StateController::onLoaded);
    }
}

void StateController::onLoaded() {
    pendingScreen_->events().unlisten(View::LOADED, this, &StateController::onLoaded);
    if (pendingState_.empty()) return;
    // pendingState_ keeps this name after the load, until the next begin or abandon changes it.
    state_ = pendingState_;
    // Must come before DISPLAYED: GoBackState still knows its target now and so doesn't add the
    // screen twice.
    send(StateEvent::ADD_BACK_STATE, {state_});
    cleanUp();
    display();
}

void StateController::display() {
    // state_ has already changed, so LEAVING carries the new state and not the one being left.
    send(StateEvent::LEAVING, {state_});
    // Taken out of the member, so that a load begun by a listener below can't dispose of this
    // screen as a pending one.
    const std::shared_ptr<View> screen = std::exchange(pendingScreen_, nullptr);
    doubleClicks_->changeScreen();
    arrangeLayers(screen);
    auto& windows = viewControl_->getWindowView();
    for (const char* name : CLOSED_WITH_THE_SCREEN) windows.remove(name);
    screen->disposeUnusedAssets();
    firstStateLoaded_ = true;
    // The load is over and the lock given back by now, so a listener may begin the next switch
    // from here.
    send(StateEvent::DISPLAYED, {state_});
}

void StateController::arrangeLayers(const std::shared_ptr<View>& screen) {
    // From back to front, the order in which they are added below.
    const std::shared_ptr<platform::DisplayObject> layers[] = {
        injector_->get<BehindScreenView>().shared_from_this(),
        screen,
        viewControl_->getWindowView().shared_from_this(),
        viewControl_->getTransitionView().shared_from_this(),
    };
    for (const auto& child : viewControl_->getMainDisplayList()) {
        // What isn't one of the four layers goes, the previous screen included.
        if (std::find(std::begin(layers), std::end(layers), child) == std::end(layers)) {
            viewControl_->removeFromMainView(child, true);
        }
    }
    for (const auto& layer : layers) viewControl_->addToMainView(layer);
}

void StateController::cancel() {
    if (loading_) abandon(pendingState_);
}

// Takes the name by value, because cancel passes pendingState_, which is cleared before the name
// is sent. The event comes last, so listeners find no load running and may begin one.
void StateController::abandon(std::string name) {
    cleanUp();
    dropPendingScreen();
    pendingState_.clear();
    send(StateEvent::CANCELLED, {std::move(name)});
}

void StateController::dropPendingScreen() {
    if (!pendingScreen_) return;
    pendingScreen_->events().unlisten(View::LOADED, this, &StateController::onLoaded);
    // The member is null before the disposal, so nothing that this sets off can reach the screen
    // through it.
    std::exchange(pendingScreen_, nullptr)->dispose();
}

void StateController::cleanUp() {
    loading_ = false;
    clearRecords();
    endLoadingForThis();
}

void StateController::clearRecords() {
    requests_.clear();
    persistentLoads_.clear();
}

// Records each request that starts, also outside a load; begin and cleanUp empty the list.
void StateController::onRequest(const RequestStart& start) { requests_.push_back(start.request); }

void StateController::startPersistentLoad(const std::string& key) {
    persistentLoads_.push_back(key);
}

void StateController::requestFail(const std::shared_ptr<RemoteRequest>& request) {
    if (!firstStateLoaded_) return;
    // A request from before the last clearing belongs to an earlier load and must not cancel this
    // one.
    if (std::find(requests_.begin(), requests_.end(), request) == requests_.end()) return;
    // Does nothing without a running load, but the password screen may still be left below.
    cancel();
    // After a failed login the player stays on the password screen.
    if (request->url != RemoteRequest::LOGIN) leavePasswordScreen();
}

void StateController::persistentRequestFail(const std::string& key) {
    // Unlike requestFail, this matters only during a load.
    if (!loading_) return;
    if (std::find(persistentLoads_.begin(), persistentLoads_.end(), key) ==
        persistentLoads_.end()) {
        return;
    }
    cancel();
    leavePasswordScreen();
}

void StateController::leavePasswordScreen() {
    if (state_ == States::PASSWORD_SCREEN) send(StateEvent::SWITCH_STATE, {States::START_SCREEN});
}

}  // namespace quill

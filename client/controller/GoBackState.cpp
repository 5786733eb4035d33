/*
 * Keeps the history of screens and carries out the step back. ADD_BACK_STATE adds to stack_;
 * BACK_STATE picks the entry below the top as target_ and asks for that screen. DISPLAYED then
 * drops the top entry, while CANCELLED leaves the stack as it was.
 */
#include "client/controller/GoBackState.h"

#include "client/controller/StateEvent.h"
#include "client/controller/States.h"

namespace quill {

INJECTABLE(GoBackState)

namespace {

bool isLoginScreen(const std::string& state) {
    return state == States::LOGIN_SCREEN || state == States::ACCOUNT_EMAIL_SCREEN ||
           state == States::PASSWORD_SCREEN;
}

}  // namespace

void GoBackState::postConstruct() {
    listen(StateEvent::ADD_BACK_STATE, &GoBackState::onLoaded);
    listen(StateEvent::BACK_STATE, &GoBackState::onBack);
}

void GoBackState::onLoaded(const StateChange& change) {
    const std::string& state = change.state;
    // The target of a step back is on the stack already; onDisplayed removes the screen that was
    // left.
    if (!target_.empty() && state == target_) return;
    if (!stack_.empty() && stack_.back() == state) return;
    if (!isLoginScreen(state)) std::erase_if(stack_, isLoginScreen);
    // Checked again, since the erasure may have uncovered this state: start, login, start leaves a
    // single start.
    if (stack_.empty() || stack_.back() != state) stack_.push_back(state);
}

void GoBackState::onBack() {
    if (stack_.size() < 2) return;
    target_ = stack_[stack_.size() - 2];
    // A step back never leads into a match.
    if (target_ == States::GAME) target_ = States::START_SCREEN;
    send(StateEvent::SWITCH_STATE, {target_});
    listen(StateEvent::CANCELLED, &GoBackState::onCancelled);
    listen(StateEvent::DISPLAYED, &GoBackState::onDisplayed);
}

void GoBackState::onCancelled() { stopWaiting(); }

void GoBackState::onDisplayed() {
    stopWaiting();
    if (!stack_.empty()) stack_.pop_back();
}

void GoBackState::stopWaiting() {
    unlisten(StateEvent::CANCELLED, &GoBackState::onCancelled);
    unlisten(StateEvent::DISPLAYED, &GoBackState::onDisplayed);
    target_.clear();
}

}  // namespace quill

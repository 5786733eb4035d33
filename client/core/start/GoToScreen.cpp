#include "client/core/start/GoToScreen.h"

#include "client/controller/StateEvent.h"
#include "client/core/account/DoLogin.h"
#include "client/core/account/ManageAccount.h"
#include "client/core/account/NoAuthStates.h"
#include "client/core/account/ShowAuthOptions.h"
#include "client/core/account/User.h"
#include "client/core/account/UserLoginPendingState.h"
#include "client/core/tutorial/TutorialProgress.h"

namespace quill {

INJECTABLE(GoToScreen)

void GoToScreen::execute(const std::string& state) {
    if (!lessons_->isStartScreenButtonAllowed(state)) return;
    const auto go = [this, state] { send(StateEvent::SWITCH_STATE, {state}); };
    const bool isKnown = user_->hasId() || !needs_->mustHaveUserId(state);
    if (isKnown && (user_->isSecure() || !needs_->mustHaveSecureAuth(state))) return go();
    pending_->pendingState = state;
    if (!isKnown) return login_->promptToLogin();
    // Once a session.
    if (!user_->userName().empty() || authOptions_->didPromptThisSession()) return go();
    authOptions_->setDidPromptThisSession(true);
    account_->askForName(go, state);
}

}  // namespace quill

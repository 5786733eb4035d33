#include "client/core/start/OfferWayBack.h"

#include "client/controller/DialogPopupController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/WindowController.h"
#include "client/core/account/AuthenticationTypeModel.h"
#include "client/core/account/User.h"
#include "client/core/account/UserLoginPendingState.h"
#include "client/core/match/PopupSequenceController.h"
#include "client/core/ranks/UserLevelModel.h"
#include "rules/play/tutorial/NuxModel.h"

namespace quill {

INJECTABLE(OfferWayBack)

bool OfferWayBack::execute() {
    const bool hasPlayed = level_->playerLevel() > 1 || level_->playerExp() > 0;
    if (!hasPlayed || user_->userName().empty() || user_->isSecure()) return false;
    // There is time for it when nothing else is to be read.
    if (nux_->isComplete(NuxModel::ADDRESS_ASKED) || windows_->top()) return false;
    popups_->show(PostMatchPopup::WAY_BACK, [this] { askForAddress(); });
    return true;
}

void OfferWayBack::askForAddress() {
    nux_->complete(NuxModel::ADDRESS_ASKED);
    const auto question = dialogs_->confirmWithKeys("dialog.wayBack", "dialog.wayBack.cancel",
                                                    "dialog.wayBack.confirm");
    question->events().listen(WindowResult::CONFIRMED, life_, [this] {
        pending_->pendingState.clear();
        loginType_->type = AuthenticationTypeModel::NONE;
        send(StateEvent::SWITCH_STATE, {States::ACCOUNT_EMAIL_SCREEN});
    });
}

}  // namespace quill

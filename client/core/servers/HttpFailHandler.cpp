/*
 * Sorts a failed request by its code and picks the reaction: an alert, a dialog, a forced upgrade,
 * a logout or silence. The order of the checks decides which codes reach the state controller and
 * which are told even for background requests.
 */
#include "client/core/servers/HttpFailHandler.h"

#include "client/controller/DialogPopupController.h"
#include "client/controller/OutOfDate.h"
#include "client/controller/StateController.h"
#include "client/core/account/AuthenticationEvent.h"
#include "client/core/account/User.h"
#include "client/framework/localization/LocalizationRepository.h"

namespace quill {

INJECTABLE(HttpFailHandler)

void HttpFailHandler::execute(RequestFailure& failure) {
    const std::string& code = failure.code;
    if (code == "banned") return onBanned();
    if (code == "desync") return alert("dialog.server.desync");

    // Banned and desync have returned before this; any other code, clientCancel too, first reports
    // the request as failed.
    states_->requestFail(failure.request);
    if (code == "clientCancel") return;
    if (code == "outofdate") return onOutOfDate();
    if (code == "maintenance") return alert("dialog.server.maintenance");
    if (code == "diskfull") return dialogs_->diskFull();
    // From here on background requests stay silent, while the codes above speak up for them too. A
    // failure without a request counts as foreground.
    if (failure.request && failure.request->isInBackground) return;
    if (code == "crowded") return alert("dialog.server.crowded");
    dialogs_->connectionError();
}

void HttpFailHandler::onOutOfDate() {
    if (states_->started()) outOfDate_->requireUpgrade();
}

void HttpFailHandler::onBanned() {
    if (states_->state().empty()) return;
    alert("dialog.server.banned");
    if (user_->hasId()) fastBus_->send(AuthenticationEvent::LOGOUT);
}

void HttpFailHandler::alert(const char* textKey) {
    dialogs_->basic(localization_->getText(textKey));
}

}  // namespace quill

#include "client/core/account/AccountStep.h"

#include "client/controller/DialogPopupController.h"
#include "client/controller/StateEvent.h"
#include "client/framework/http/RemoteRequest.h"
#include "client/framework/http/RemoteRequestService.h"
#include "client/framework/identity/Auth.h"

namespace quill {

void AccountStep::ask(const char* request, const json::object& vars, Callback callback,
                      OnReply onReply) {
    const auto sent = std::make_shared<RemoteRequest>(request);
    sent->method = "POST";
    sent->vars = vars;
    if (callback) sent->onFail = [callback] { callback(false); };
    const auto receive = [callback, onReply](const json::value& data) {
        const json::object reply = data.is_object() ? data.get_object() : json::object();
        const bool accepted = onReply(wire::read<wire::AccountReply>(reply));
        if (callback) callback(accepted);
    };
    http_->get(sent, life_.guard(receive));
}

bool AccountStep::keepPassword(const std::string& password) {
    if (auth_->savePassword(password)) return true;
    alert("dialog.login.outOfMemory");
    return false;
}

void AccountStep::alert(std::string_view textKey) { dialogs_->basic(localeText(textKey)); }

void AccountStep::switchTo(const std::string& state) { send(StateEvent::SWITCH_STATE, {state}); }

}  // namespace quill

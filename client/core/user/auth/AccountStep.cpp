#include "core/user/auth/AccountStep.h"

#include "controller/bus/StateEvent.h"
#include "controller/window/DialogPopupController.h"
#include "framework/app/identity/Auth.h"
#include "framework/remote/http/RemoteRequest.h"
#include "framework/remote/http/RemoteRequestService.h"
#include "framework/util/ServerLoaded.h"
#include "platform/data/Json.h"

namespace client {

void AccountStep::ask(const char* request, const json::object& vars, Callback callback,
                      OnReply onReply, const char* method) {
    const auto sent = std::make_shared<RemoteRequest>(request);
    sent->method = method;
    sent->vars = vars;
    if (callback) sent->onFail = [callback] { callback(false); };
    const auto receive = [callback, onReply](const json::value& data) {
        const json::object reply = data.is_object() ? data.get_object() : json::object();
        const bool accepted = onReply(toPlainText(platform::member(reply, "result")), reply);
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

}  // namespace client

#include "client/core/account/AdminSpoofLogin.h"

#include "client/controller/DialogPopupController.h"
#include "client/controller/States.h"
#include "client/core/account/User.h"
#include "wire/messages/Api.h"

namespace quill {

INJECTABLE(AdminSpoofLogin)

void AdminSpoofLogin::execute(const std::string& name, Callback callback) {
    ask(wire::Api::SPOOF_LOGIN, {{"username", name}}, std::move(callback),
        [this](const wire::AccountReply& reply) {
            if (reply.result != "success") {
                dialogs_->basic("User not found");
                return false;
            }
            user_->setup(reply);
            switchTo(States::START_SCREEN);
            return true;
        });
}

}  // namespace quill

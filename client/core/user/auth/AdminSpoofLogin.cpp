#include "core/user/auth/AdminSpoofLogin.h"

#include "controller/bus/States.h"
#include "controller/window/DialogPopupController.h"
#include "core/user/User.h"
#include "platform/data/Json.h"

namespace client {

INJECTABLE(AdminSpoofLogin)

void AdminSpoofLogin::execute(const std::string& name, Callback callback) {
    ask("adminSpoofLogin", {{"username", name}}, std::move(callback),
        [this](std::string_view result, const json::object& reply) {
            if (result != "success") {
                dialogs_->basic("User not found");
                return false;
            }
            user_->setup(reply);
            switchTo(States::START_SCREEN);
            return true;
        });
}

}  // namespace client

/*
 * Keeps the account's switch for notifications in step with the server and sends UPDATE after each
 * change of it. Also holds the command that asks for notifications once.
 */
#include "client/core/notifications/NotificationsModel.h"

#include "client/controller/MenuEvent.h"
#include "client/core/account/User.h"
#include "client/core/notifications/NotificationsEvent.h"
#include "client/framework/http/RemoteRequest.h"
#include "client/framework/http/RemoteRequestService.h"
#include "client/framework/identity/UserEvent.h"
#include "platform/data/Json.h"
#include "wire/messages/Account.h"
#include "wire/messages/Api.h"

namespace quill {

INJECTABLE(NotificationsModel)
INJECTABLE(RequestNotificationsOnStartup)

void NotificationsModel::postConstruct() {
    listen(MenuEvent::TOGGLE_NOTIFICATIONS, &NotificationsModel::toggle);
    listen(UserEvent::CHANGED, &NotificationsModel::unload);
}

void NotificationsModel::loadSettings(const wire::PlayerSettings& settings) {
    loaded_ = true;
    enabled_ = settings.notifyEnabled;
    send(NotificationsEvent::UPDATE);
}

void NotificationsModel::toggle() {
    // The switch moves only when the server has answered: from true this sends 0, and enabled()
    // stays true until then.
    const bool wanted = !enabled_;
    const auto request = std::make_shared<RemoteRequest>(wire::Api::SET_NOTIFICATIONS);
    request->method = "POST";
    request->vars = {{"enabled", wanted ? 1 : 0}};
    http_->get(request, life_.guard([this, wanted, user = user_->userId()](const json::value&) {
        // The account may have changed while the request was under way; its answer must not set
        // the switch of the next one.
        if (user != user_->userId()) return;
        enabled_ = wanted;
        send(NotificationsEvent::UPDATE);
    }));
}

// The switch belongs to the account.
void NotificationsModel::unload() {
    loaded_ = false;
    // Back to the default, with loaded() false, until loadSettings() brings the new account's
    // value.
    enabled_ = true;
    send(NotificationsEvent::UPDATE);
}

void RequestNotificationsOnStartup::execute() {
    if (std::exchange(asked_, true)) return;
    send(NotificationsEvent::REQUEST_NOTIFICATIONS);
}

}  // namespace quill

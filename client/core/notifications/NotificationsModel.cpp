#include "core/notifications/NotificationsModel.h"

#include "controller/bus/MenuEvent.h"
#include "core/notifications/NotificationsEvent.h"
#include "core/user/User.h"
#include "framework/app/identity/UserEvent.h"
#include "framework/remote/http/RemoteRequest.h"
#include "framework/remote/http/RemoteRequestService.h"
#include "framework/util/ServerLoaded.h"
#include "platform/data/Json.h"

namespace client {

INJECTABLE(NotificationsModel)

void NotificationsModel::postConstruct() {
    listen(MenuEvent::TOGGLE_NOTIFICATIONS, &NotificationsModel::toggle);
    listen(UserEvent::CHANGED, &NotificationsModel::unload);
}

void NotificationsModel::loadSettings(const json::value& data) {
    loaded_ = true;
    enabled_ = isSomething(platform::member(data, "notifyEnabled"));
    send(NotificationsEvent::UPDATE);
}

void NotificationsModel::toggle() {
    const bool wanted = !enabled_;
    const auto request = std::make_shared<RemoteRequest>("notificationSetting");
    request->method = "POST";
    request->vars = {{"enabled", wanted ? 1 : 0}};
    http_->get(request, life_.guard([this, wanted, user = user_->userId()](const json::value&) {
        if (user != user_->userId()) return;
        enabled_ = wanted;
        send(NotificationsEvent::UPDATE);
    }));
}

// The switch belongs to the account.
void NotificationsModel::unload() {
    loaded_ = false;
    enabled_ = true;
    send(NotificationsEvent::UPDATE);
}

}  // namespace client

#include "core/user/settings/UserSettingsLoader.h"

#include "core/notifications/NotificationsModel.h"
#include "core/user/User.h"
#include "framework/remote/http/RemoteRequest.h"
#include "framework/remote/http/RemoteRequestService.h"

namespace client {

INJECTABLE(UserSettingsLoader)

void UserSettingsLoader::preload() {
    if (notifications_->loaded()) return;
    http_->get(std::make_shared<RemoteRequest>("getSettings"),
               life_.guard([this, user = user_->userId()](const json::value& data) {
                   if (user == user_->userId()) notifications_->loadSettings(data);
               }));
}

}  // namespace client

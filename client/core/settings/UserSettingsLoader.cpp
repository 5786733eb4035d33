#include "client/core/settings/UserSettingsLoader.h"

#include "client/core/account/User.h"
#include "client/core/notifications/NotificationsModel.h"
#include "client/framework/http/RemoteRequest.h"
#include "client/framework/http/RemoteRequestService.h"
#include "wire/messages/Account.h"
#include "wire/messages/Api.h"

namespace quill {

INJECTABLE(UserSettingsLoader)

void UserSettingsLoader::preload() {
    if (notifications_->loaded()) return;
    http_->get(
        std::make_shared<RemoteRequest>(wire::Api::GET_SETTINGS),
        life_.guard([this, user = user_->userId()](const json::value& data) {
            if (user != user_->userId() || !data.is_object()) return;
            notifications_->loadSettings(wire::read<wire::PlayerSettings>(data.get_object()));
        }));
}

}  // namespace quill

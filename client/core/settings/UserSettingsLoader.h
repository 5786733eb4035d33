#pragma once

#include "base/BusListener.h"

namespace quill {

class NotificationsModel;
class RemoteRequestService;
class User;

/// Fetches the settings that the server keeps for the account.
class UserSettingsLoader : public BusListener {
public:
    void preload();

private:
    Inject<NotificationsModel> notifications_;
    Inject<RemoteRequestService> http_;
    Inject<User> user_;
};

}  // namespace quill

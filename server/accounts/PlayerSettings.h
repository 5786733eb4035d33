#pragma once

#include "server/api/ApiCall.h"

namespace server {

class Api;
class Database;

/// What the server keeps of a player's settings.
class PlayerSettings {
public:
    PlayerSettings(Api& api, Database& database);

private:
    void getSettings(const Call& call);
    void setNotifications(const Call& call);
    void setTimezone(const Call& call);

    Database& database_;
};

}  // namespace server

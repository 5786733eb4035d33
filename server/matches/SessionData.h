#pragma once

#include "server/api/Api.h"

namespace server {

class Results;
class Rooms;

/// What a client is told when a session begins: the matches that wait for the player, their level,
/// and what they own.
class SessionData {
public:
    SessionData(Api& api, Rooms& rooms);

private:
    void getStartupData(const Call& call);

    Rooms& rooms_;
};

}  // namespace server

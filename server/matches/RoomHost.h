#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "platform/data/JsonFwd.h"
#include "platform/data/Random.h"
#include "server/machine/Machine.h"
#include "server/machine/Workers.h"

namespace server {

class MatchNews;
class MatchStore;
class Room;

/// What a room and its parts need of the server.
struct RoomHost {
    const Machine& machine;
    MatchStore& store;
    const MatchNews& news;
    /// Lets another thread work for the player; false when it has too much to do.
    std::function<bool(const std::string& user, Workers::Job job)> work;
    platform::Random& random;
    std::string payloadKey;
    /// To the player's client, if it shows this match.
    std::function<void(const std::string& match, const std::string& user, std::string_view route,
                       json::object message)>
        tell;
    /// Lets the player pay for what others have to bear: until then nobody hears them.
    std::function<void(const std::string& user, double seconds)> charge;
    /// Until when other matches have used up the player's time, by Clock::seconds().
    std::function<double(const std::string& user)> busyUntil;
    /// Somebody has won, for the first time that anybody looks.
    std::function<void(Room& room)> over;
};

}  // namespace server

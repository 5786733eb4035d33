#pragma once

#include <string>

namespace server {

class Database;
class MatchNews;
class Room;

/// How gentle the computer is with each player: like a beginner at first, then a step stronger
/// after each match that they win, and a step gentler after each that they lose without giving up.
class Handicaps {
public:
    Handicaps(Database& database, MatchNews& news);

    /// 0 for those with whom the computer plays as well as it can, NEW_PLAYER at most.
    int of(const std::string& account) const;

private:
    void onOver(Room& room);

    Database& database_;
};

}  // namespace server

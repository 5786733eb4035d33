#pragma once

#include <cstdint>
#include <string>

namespace server {

class Database;
class MatchNews;
class Room;

/// How gentle the computer is with each player: like a beginner at first, then stronger after each
/// match that they win, and gentler after each that they lose without giving up; the clearer the
/// match, the more so.
class Handicaps {
public:
    Handicaps(Database& database, MatchNews& news);

    /// 0 for those with whom the computer plays as well as it can, NEW_PLAYER at most.
    int of(const std::string& account) const;
    /// What becomes of it after a match. `castle` is the health that the winner's has left.
    static int after(int steps, bool isWon, std::int32_t castle);

private:
    void onOver(Room& room);

    Database& database_;
};

}  // namespace server

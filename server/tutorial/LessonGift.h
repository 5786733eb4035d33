#pragma once

namespace server {

class Database;
class MatchNews;
class Prizes;
class Room;

/// Gives each player a small pack when they have won the last lesson, for the first time. It is all
/// that lessons bring.
class LessonGift {
public:
    LessonGift(Database& database, Prizes& prizes, MatchNews& news);

private:
    void onOver(Room& room);

    Database& database_;
    Prizes& prizes_;
};

}  // namespace server

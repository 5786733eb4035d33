/*
 * Listens for finished matches and, when a person wins the last lesson, records the account in
 * lesson_gifts and hands out one pack. The row in that table keeps a later win from paying again.
 */
#include "server/tutorial/LessonGift.h"

#include "server/belongings/Book.h"
#include "server/matches/MatchNews.h"
#include "server/matches/Room.h"
#include "server/prizes/Prizes.h"
#include "server/storage/Database.h"

namespace server {

namespace {

constexpr const char* LAST_LESSON = "nux_5_jun_2017";
constexpr const char* GIFT = "pack,mini_pack_nux";

}  // namespace

LessonGift::LessonGift(Database& database, Prizes& prizes, MatchNews& news)
    : database_(database), prizes_(prizes) {
    database_.run(
        "CREATE TABLE IF NOT EXISTS lesson_gifts (account TEXT PRIMARY KEY) WITHOUT ROWID");
    news.whenOver([this](Room& room) { onOver(room); });
}

void LessonGift::onOver(Room& room) {
    const std::string winner = room.winner();
    if (room.scenario() != LAST_LESSON) return;
    // The winner can also be the mark of a tie, as MatchPay shows, so it must be a player here
    // before it is used as an account.
    if (!room.isPlayer(winner) || room.isComputer(winner)) return;
    if (database_.row("SELECT 1 FROM lesson_gifts WHERE account = ?", {winner})) return;
    database_.run("INSERT INTO lesson_gifts VALUES (?)", {winner});
    prizes_.give(winner, {GIFT}, {.why = "lessons", .act = room.id()});
}

}  // namespace server

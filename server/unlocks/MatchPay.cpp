/*
 * Turns the end of a match into points and experience for the people in the room. For each person
 * it settles levels still owed, looks up the worth of the result, cuts both amounts to what the
 * day still allows, books them and settles the levels again. Two tables of the same shape hold
 * what an account has earned on its latest day, and allowed() both reads and updates them.
 */
#include "server/unlocks/MatchPay.h"

#include <fmt/format.h>

#include <algorithm>

#include "economy/Days.h"
#include "rules/play/turns/VictoryManager.h"
#include "server/belongings/Book.h"
#include "server/content/Economy.h"
#include "server/content/Newest.h"
#include "server/currencies/Boosts.h"
#include "server/matches/MatchNews.h"
#include "server/matches/Room.h"
#include "server/results/Results.h"
#include "server/sockets/Sockets.h"
#include "server/storage/Database.h"
#include "server/unlocks/Levels.h"
#include "wire/messages/Rewards.h"

namespace server {

namespace {

// What players have earned today.
constexpr const char* POINTS = "paid_days";
constexpr const char* EXPERIENCE = "experience_days";

}  // namespace

MatchPay::MatchPay(const Host& host, Levels& levels, Boosts& boosts, MatchNews& news)
    : host_(host), levels_(levels), boosts_(boosts) {
    for (const char* table : {POINTS, EXPERIENCE}) {
        host_.database.run(fmt::format(
            "CREATE TABLE IF NOT EXISTS {} (account TEXT PRIMARY KEY, day INTEGER NOT NULL, "
            "points INTEGER NOT NULL) WITHOUT ROWID",
            table));
    }
    news.whenOver([this](Room& room) {
        for (const std::string& player : room.people()) pay(room, player);
    });
}

MatchPay::Worth MatchPay::worthOf(Room& room, const std::string& account) {
    // Scenarios and matches that don't count are worth zero of both, yet pay() still goes through
    // all its steps for them.
    if (!room.scenario().empty() || !room.counts(account)) return {};
    const auto& economy = newest<Economy>(host_.versions);
    if (room.winner() == quill::VictoryManager::TIE) {
        return {economy.tiePoints, economy.tieExperience};
    }
    if (room.winner() == account) return {economy.victoryPoints, economy.victoryExperience};
    return {economy.defeatPoints, economy.defeatExperience};
}

void MatchPay::pay(Room& room, const std::string& account) {
    // They may never have logged in since there is anything to own.
    levels_.payUp(account);
    const Worth worth = worthOf(room, account);
    // The boost applies to points and leaves experience as it is.
    payPoints(account, room.id(), worth.points * boosts_.factorFor(account));
    const std::int32_t most = newest<Economy>(host_.versions).mostExperienceADay;
    host_.results.count(room.id(), account, allowed(EXPERIENCE, account, worth.experience, most));
    // The experience of this match may have reached a new level, which is paid at once.
    levels_.payUp(account);
}

void MatchPay::payPoints(const std::string& account, const std::string& match,
                         std::int32_t points) {
    // The limit grows with the boost. With a factor of 2, a match worth 10 pays 20, and a limit of
    // 100 becomes 200.
    const std::int32_t most =
        newest<Economy>(host_.versions).mostPointsADay * boosts_.factorFor(account);
    const std::int32_t earned = allowed(POINTS, account, points, most);
    host_.book.change(account, {Goods::POINTS, "", earned}, {"match", match});
    // The message waits until the database work is done and reads the total then. The earned
    // amount and whether it was cut are copied, because the locals are gone by that time.
    host_.database.afterwards([this, account, earned, isCapped = earned < points] {
        // A new level may have brought more.
        host_.sockets.tell(account, META_SERVER,
                           wire::EndOfGamePay{host_.book.amount(account, Goods::POINTS), earned,
                                              isCapped, isCapped});
    });
}

// Returns the part of the amount that fits under the limit and notes it as earned, so it must be
// called once for each payment.
std::int32_t MatchPay::allowed(const char* table, const std::string& account, std::int32_t amount,
                               std::int32_t mostADay) {
    const std::int64_t today = quill::Days::today(host_.clock);
    const auto before = std::int32_t(host_.database.number(
        fmt::format("SELECT points FROM {} WHERE account = ? AND day = ?", table),
        {account, today}));
    // With 95 earned, a limit of 100 and an amount of 10, this gives 5. After a boost has ended,
    // 150 may stand against a limit of 100; the -50 becomes 0, so nothing is taken back.
    const std::int32_t earned = std::clamp(mostADay - before, 0, amount);
    // The account alone is the key, so a new day replaces the row of the day before.
    host_.database.run(fmt::format("INSERT OR REPLACE INTO {} VALUES (?, ?, ?)", table),
                       {account, today, std::int64_t(before + earned)});
    return earned;
}

}  // namespace server

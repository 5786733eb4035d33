/*
 * Keeps every ranked player's points, best ranks and winning streak, and pays for new ranks and
 * for ended seasons. A ranked match that is over goes through onOver() to move(), which stores the
 * new place and a row of what the match changed; resultOf() later reads that row for the result.
 * Seasons end for each player separately: endSeason() runs when they join, before their start
 * data, before a ranked match is counted, and from a timer for those who are connected. It must
 * run before points are changed, since the points belong to the season stored beside them.
 */
#include "server/ranks/Ranks.h"

#include <algorithm>
#include <utility>

#include "economy/Days.h"
#include "platform/tween/Tweener.h"
#include "rules/play/turns/VictoryManager.h"
#include "server/api/Api.h"
#include "server/belongings/Book.h"
#include "server/content/Economy.h"
#include "server/content/Newest.h"
#include "server/friends/Friends.h"
#include "server/matches/MatchNews.h"
#include "server/matches/Room.h"
#include "server/prizes/Prizes.h"
#include "server/ranks/RankTable.h"
#include "server/results/Results.h"
#include "server/rewards/Rewards.h"
#include "server/sessions/StartData.h"
#include "server/sockets/Sockets.h"
#include "server/storage/Database.h"
#include "wire/messages/Api.h"

namespace server {

/// What is kept of a player.
struct Ranks::Place {
    std::int64_t points = 0;
    // While this is 0, of() reports no standing at all.
    std::int64_t highest = 0;     // rank
    std::int64_t season = 0;      // the one that the points are of
    std::int64_t seasonBest = 0;  // rank
    std::int64_t streak = 0;      // of victories
};

namespace {

constexpr double LOOK_AGAIN = 600;                // seconds
// This is 24276, which season() gives for January 2023. While the clock shows an earlier month,
// endSeason() does nothing.
constexpr std::int64_t FIRST_SEASON = 2023 * 12;  // no date before it is right
constexpr int STREAK = 3;
constexpr int LEFT_A_DAY = 3;  // matches for whose wait a player gets something
constexpr int WAITS_A_VICTORY = 4;
constexpr std::size_t MOST_AT_ONCE = 200;

}  // namespace

Ranks::Ranks(const Host& host, Api& api, StartData& startData, MatchNews& news, Results& results)
    : host_(host) {
    host_.database.run(
        "CREATE TABLE IF NOT EXISTS ladder (account TEXT PRIMARY KEY, points INTEGER NOT NULL, "
        "highest INTEGER NOT NULL, season INTEGER NOT NULL, season_best INTEGER NOT NULL, "
        "streak INTEGER NOT NULL) WITHOUT ROWID");
    // What each match has changed, for its result.
    host_.database.run(
        "CREATE TABLE IF NOT EXISTS ranked_matches (account TEXT NOT NULL, match TEXT NOT NULL, "
        "old_rank INTEGER NOT NULL, old_points INTEGER NOT NULL, rank INTEGER NOT NULL, "
        "points INTEGER NOT NULL, streak INTEGER NOT NULL, PRIMARY KEY (account, match)) "
        "WITHOUT ROWID");
    // How many stars each end has cost.
    host_.database.run(
        "CREATE TABLE IF NOT EXISTS ended_seasons (account TEXT NOT NULL, "
        "season INTEGER NOT NULL, stars INTEGER NOT NULL, PRIMARY KEY (account, season)) "
        "WITHOUT ROWID");
    // For how many matches players got something today that others had left.
    host_.database.run(
        "CREATE TABLE IF NOT EXISTS left_matches (account TEXT PRIMARY KEY, day INTEGER NOT NULL, "
        "matches INTEGER NOT NULL) WITHOUT ROWID");

    host_.sockets.whenJoined(META_SERVER, [this](Peer& peer) { endSeason(peer.account()); });
    // Registered to run before the data is put together, so that describe() reads a place whose
    // season has already been brought up to date.
    startData.before([this](const std::string& account) { endSeason(account); });
    startData.add([this](const std::string& account, wire::StartData& data) {
        data.userRankData = describe(account);
    });
    host_.sockets.answer<wire::GetUserRank>(
        [this](Peer& peer) { return describe(peer.account()); });
    host_.friends.describeWith([this](wire::ListedFriend& listed) {
        const Standing standing = of(listed._id);
        listed.rank = standing.rank;
        listed.points_live = standing.points;
    });
    api.add(wire::Api::RANKS, Access::PLAYERS, [this](const Call& call) { tellOthers(call); });
    news.whenOver([this](Room& room) { onOver(room); });
    results.complete(
        [this](const std::string& match, const std::string& account, wire::MatchRedeemed& result) {
            result.rankedData = resultOf(match, account);
        });
    // Set before the first look, which therefore finds no change and only starts the timer.
    // Seasons that ended while the server was down are closed when the players come back.
    watched_ = season();
    watchSeason();
}

Ranks::Place Ranks::placeOf(const std::string& account) const {
    const auto row = host_.database.row(
        "SELECT points, highest, season, season_best, streak FROM ladder WHERE account = ?",
        {account});
    // A new player starts in the current season, so endSeason() finds nothing to end and writes no
    // row.
    if (!row) return {.season = season()};
    // Place is filled by position, so the columns of the query must keep the order of its members.
    // The same goes for the values in keep().
    return {row->number(0), row->number(1), row->number(2), row->number(3), row->number(4)};
}

void Ranks::keep(const std::string& account, const Place& place) {
    host_.database.run(
        "INSERT OR REPLACE INTO ladder VALUES (?, ?, ?, ?, ?, ?)",
        {account, place.points, place.highest, place.season, place.seasonBest, place.streak});
}

Standing Ranks::of(const std::string& account) const {
    const Place place = placeOf(account);
    if (place.highest == 0) return {};
    // The rank isn't stored but worked out from the points, so a change of the content table moves
    // players at once.
    return {newest<RankTable>(host_.versions).rankOf(place.points), std::int32_t(place.points),
            std::int32_t(place.highest)};
}

wire::UserRank Ranks::describe(const std::string& account) const {
    const Standing standing = of(account);
    return {standing.rank, standing.points, standing.highest};
}

void Ranks::tellOthers(const Call& call) const {
    json::array ranks;
    for (const std::string& id : call->texts("userIds")) {
        // Ids beyond the first 200 are left out of the answer. An id without a place gets rank 0
        // and 0 points.
        if (ranks.size() == MOST_AT_ONCE) break;
        const Standing standing = of(id);
        ranks.push_back(wire::write(wire::OtherRank{id, standing.rank, standing.points}));
    }
    call->answer(std::move(ranks));
}

// ---- Ranked matches ----

void Ranks::onOver(Room& room) {
    if (!room.record().isRanked) return;
    for (const std::string& player : room.people()) move(room, player);
}

void Ranks::move(Room& room, const std::string& account) {
    // Comes first, so that the cut at the end of a season falls on the old points only and not on
    // what this match brings. The standing read below is then already that of the new season.
    endSeason(account);
    const auto& economy = newest<Economy>(host_.versions);
    const auto& table = newest<RankTable>(host_.versions);
    const Standing before = of(account);
    Place place = placeOf(account);
    if (room.winner() == account) {
        // A victory in a match that doesn't count brings only the small sum for waiting, but it
        // still lengthens the streak.
        place.points += room.counts(account) ? economy.victoryStars : payWait(account);
        ++place.streak;
    } else if (room.winner() != quill::VictoryManager::TIE) {
        // Whether a defeat costs anything depends on the rank held before the match. Without a
        // rank, step(0) gives an empty step, so nothing is lost. A tie reaches neither branch and
        // leaves points and streak alone.
        if (table.step(before.rank).can_lose_points) place.points -= economy.defeatStars;
        place.streak = 0;
    }
    // With 1 point left, a defeat that costs 2 ends at 0 and not at -1.
    place.points = std::max<std::int64_t>(place.points, 0);
    const std::int32_t rank = table.rankOf(place.points);
    place.highest = std::max<std::int64_t>(place.highest, rank);
    place.seasonBest = std::max<std::int64_t>(place.seasonBest, rank);
    // The place and the row of the match must both be written before resultOf() is called, because
    // it reads them back from the database.
    keep(account, place);
    host_.database.run("INSERT OR REPLACE INTO ranked_matches VALUES (?, ?, ?, ?, ?, ?, ?)",
                       {account, room.id(), std::int64_t(before.rank), std::int64_t(before.points),
                        std::int64_t(rank), place.points, place.streak});
    const auto result = resultOf(room.id(), account);
    // The badge level is set only when the rank has changed, upwards or downwards.
    if (result && result->newBadgeLevel) {
        json::object news = wire::write(*result);
        // By the time that it is seen, the ladder may have moved on.
        news["type"] = wire::RankedResults::ROUTE;
        host_.rewards.show(account, std::move(news));
    }
    // Measured from the highest rank ever and not from the last one, so climbing back to a lost
    // rank pays nothing again.
    payNewRanks(account, before.highest, place.highest);
}

/// For a match that was over before there was time to play. Friends could leave each other by the
/// dozen, so a day's are worth less than one victory.
std::int64_t Ranks::payWait(const std::string& account) {
    const std::int64_t today = quill::Days::today(host_.machine.clock);
    // A row from an earlier day doesn't match and so doesn't count. The write below replaces it,
    // since the account alone is the key.
    const std::int64_t before = host_.database.number(
        "SELECT matches FROM left_matches WHERE account = ? AND day = ?", {account, today});
    if (before >= LEFT_A_DAY) return 0;
    host_.database.run("INSERT OR REPLACE INTO left_matches VALUES (?, ?, ?)",
                       {account, today, before + 1});
    // With 20 stars for a victory this is 5, so the three that a day allows bring 15.
    return newest<Economy>(host_.versions).victoryStars / WAITS_A_VICTORY;
}

void Ranks::payNewRanks(const std::string& account, std::int64_t before, std::int64_t reached) {
    // From 3 to 5 this pays ranks 4 and 5, so a jump over several ranks skips no reward. When no
    // new height was reached, the loop doesn't run.
    for (std::int64_t rank = before + 1; rank <= reached; ++rank) {
        const std::string number = std::to_string(rank);
        host_.prizes.give(account, newest<RankTable>(host_.versions).step(rank).reward,
                          {"rank", number});
    }
}

std::optional<wire::RankedResults> Ranks::resultOf(const std::string& match,
                                                   const std::string& account) const {
    const auto row = host_.database.row(
        "SELECT old_rank, old_points, rank, points, streak FROM ranked_matches "
        "WHERE account = ? AND match = ?",
        {account, match});
    if (!row) return {};
    const auto number = [&row](int column) { return std::int32_t(row->number(column)); };
    // The score earned is the difference of the points and may be negative: from 12 to 10 it is
    // -2.
    wire::RankedResults ranked{.type = "live",
                               .matchId = match,
                               .scoreUpdate = number(3),
                               .scoreEarned = number(3) - number(1),
                               .winStreak = number(4) >= STREAK};
    // Only a new rank is worth a window.
    if (number(0) != number(2)) {
        ranked.prevBadgeLevel = number(0);
        ranked.newBadgeLevel = number(2);
        // Taken from the ladder as it is now and not from the row of the match, so asking later
        // can give a higher value.
        ranked.newHighestBadgeLevel = of(account).highest;
    }
    return ranked;
}

// ---- Seasons ----

/// In months since the year 0.
std::int64_t Ranks::season(std::int64_t daysAhead) const {
    const auto date = quill::Days::date(quill::Days::today(host_.machine.clock) + daysAhead);
    // March 2024 gives 24290. December and the January after it differ by 1 like any other two
    // months, so seasons can be compared as plain numbers.
    return std::int64_t(int(date.year())) * 12 + unsigned(date.month()) - 1;
}

// Does nothing if the stored season is the current one or tomorrow's. With April stored and the
// clock back at 31 March, season(1) is April and the place stays as it is. A stored season further
// ahead is reopened, an earlier one is closed.
void Ranks::endSeason(const std::string& account) {
    const std::int64_t now = season();
    Place place = placeOf(account);
    // A clock may be put back a little at the end of a month, and begins in 1970 without a battery.
    if (place.season == now || place.season == season(1) || now < FIRST_SEASON) return;
    // What an end cost, what it paid and the new place belong together. A cost that is noted but
    // not taken off would later be given back for nothing.
    host_.database.atomically([&] {
        if (place.season > now) {
            reopenSeasons(account, place);
        } else {
            closeSeason(account, place);
        }
        // Also needed when closeSeason() returns early, since the new season number has to be
        // stored even if no star was lost.
        keep(account, place);
    });
}

/// The date was ahead when these seasons ended, or it is behind now. Nobody can tell which, so what
/// their ends have cost is given back, and they cost no more when they come again.
void Ranks::reopenSeasons(const std::string& account, Place& place) {
    const std::int64_t before = std::exchange(place.season, season());
    // If the place was in 24292 and the date is now in 24290, the costs noted for 24290 and 24291
    // are given back. Their rows stay, and closeSeason() knows by them that these seasons have
    // ended before.
    place.points += host_.database.number(
        "SELECT sum(stars) FROM ended_seasons WHERE account = ? AND season >= ? AND season < ?",
        {account, place.season, before});
    // Leaves a mark even where no end was noted. A later closeSeason() then finds a known season
    // with a cost of 0 and takes nothing.
    host_.database.run("INSERT OR IGNORE INTO ended_seasons VALUES (?, ?, 0)",
                       {account, place.season});
}

void Ranks::closeSeason(const std::string& account, Place& place) {
    const std::int64_t ended = std::exchange(place.season, season());
    // A query of max and sum gives one row even when nothing matches, so there is a row to read.
    // Both are NULL then, and isNew relies on that being read as 0.
    const Row known = *host_.database.row(
        "SELECT max(season), sum(stars) FROM ended_seasons "
        "WHERE account = ? AND season >= ? AND season < ?",
        {account, ended, place.season});
    const bool isNew = known.number(0) == 0;
    if (!isNew && known.number(1) == 0) return;  // it has cost nothing, so it was none
    // The part that is kept is rounded down: of 25 points with starsKept 0.5, 12 stay and 13 are
    // the cost.
    const double kept = double(place.points) * newest<Economy>(host_.versions).starsKept;
    std::int64_t cost = place.points - std::int64_t(kept);
    // A season that ends again costs at most what was given back for it, whatever the player has
    // won since.
    if (!isNew) cost = std::min(cost, known.number(1));
    // However many months lie between, it is one end. When the date goes back again, then as far as
    // to the last of them.
    host_.database.run("DELETE FROM ended_seasons WHERE account = ? AND season >= ? AND season < ?",
                       {account, ended, place.season});
    // The rows between are merged into one that carries the whole cost. They had to be deleted
    // first, because the season of this row may be among them.
    host_.database.run("INSERT INTO ended_seasons VALUES (?, ?, ?)",
                       {account, std::max(ended, known.number(0)), cost});

    const auto& table = newest<RankTable>(host_.versions);
    place.points -= cost;
    // The old best is kept aside for the prize, while the new season begins with the rank that is
    // left after the cut. The message below shows that new rank.
    const std::int64_t best = std::exchange(place.seasonBest, table.rankOf(place.points));
    host_.rewards.show(
        account, wire::SeasonEnded{std::int32_t(place.seasonBest), std::int32_t(place.points)});
    // Only the first end of a season pays, so a clock that goes back and forth brings no second
    // prize.
    if (isNew) {
        host_.prizes.give(account, table.step(best).season, {"season", std::to_string(ended)});
    }
}

void Ranks::watchSeason() {
    // Set again before anything else, so that the early return below doesn't end the watch.
    host_.machine.tweener.after(LOOK_AGAIN, life_, [this] { watchSeason(); });
    if (std::exchange(watched_, season()) == season()) return;
    // Finds everyone whose stored season isn't the current one, ahead or behind, and leaves it to
    // endSeason() to decide what to do.
    for (const Row& row :
         host_.database.rows("SELECT account FROM ladder WHERE season <> ?", {season()})) {
        // All others hear of it when they come back.
        if (host_.sockets.isHere(row.text(0), META_SERVER)) endSeason(row.text(0));
    }
}

}  // namespace server

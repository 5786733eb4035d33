#include "labs/life/Truth.h"

#include <fmt/core.h>

#include "base/JsonLists.h"
#include "labs/life/Villager.h"
#include "server/draft/Runs.h"
#include "server/matches/Rooms.h"
#include "server/results/Results.h"
#include "server/storage/Database.h"

namespace lab {

namespace {

using platform::member;

/// What clients show of the server's book.
constexpr const char* SHOWN =
    "SELECT kind, name, amount FROM belongings WHERE account = ? AND amount > 0 "
    "AND kind IN ('card', 'pack', 'castle', 'faction', 'deckSlot', 'points', 'silver')";
constexpr const char* FREE_ENTRIES =
    "SELECT amount FROM belongings WHERE account = ? AND kind = 'draftEntry' AND amount > 0";
constexpr const char* DECKS = "SELECT id, cards, castle FROM decks WHERE account = ?";
constexpr const char* LADDER =
    "SELECT points, highest FROM ladder WHERE account = ? AND highest > 0";
constexpr const char* FRIENDS = "SELECT friend FROM friends WHERE account = ?";
// Those from an earlier friendship come back with the next start.
constexpr const char* MESSAGES =
    "SELECT guid FROM friends JOIN chat ON sender = friend AND target = account "
    "WHERE account = ?1 AND time >= since UNION ALL "
    "SELECT guid FROM friends JOIN chat ON target = friend AND sender = account "
    "WHERE account = ?1 AND time >= since";
constexpr const char* QUESTS = "SELECT name, done FROM quests WHERE account = ?";

constexpr struct {
    Truth::Fault::Kind kind;
    const char* text;
    /// Gives an account and three more words for each fault.
    const char* question;
} QUESTIONS[] = {
    {Truth::Fault::WRONG, "the book of {} says {} {} {}",
     "SELECT account, sum(amount) AS total, kind, name FROM book GROUP BY 1, 3, 4 "
     "EXCEPT SELECT account, amount, kind, name FROM belongings"},
    {Truth::Fault::WRONG, "{} owes {} {} {}",
     "SELECT account, amount, kind, name FROM belongings WHERE amount < 0"},
    {Truth::Fault::LOST, "{} has {} {} {} on the shelf",
     "SELECT account, count(*) AS total, 'packs', kind FROM packs GROUP BY 1, 4 "
     "EXCEPT SELECT account, amount, 'packs', name FROM belongings WHERE kind = 'pack'"},
    {Truth::Fault::LOST, "{} has got nothing for {} {}{}",
     "SELECT account, max(why), act, '' FROM book WHERE why IN "
     "('buyStoreItem', 'buyDailyDeal', 'craftCardCP') GROUP BY account, act "
     "HAVING max(amount) < 0"},
    {Truth::Fault::DOUBLED, "{} was paid twice for {} {}{}",
     "SELECT account, why, act, '' FROM book WHERE kind = 'points' AND amount > 0 AND why IN "
     "('match', 'level', 'rank', 'season', 'tournament') GROUP BY 1, 2, 3 HAVING count(*) > 1"},
    {Truth::Fault::DOUBLED, "{} had the {} {} times{}",
     "SELECT account, why, count(DISTINCT act), '' FROM book WHERE why LIKE 'code %' "
     "GROUP BY 1, 2 HAVING count(DISTINCT act) > 1"},
    // Each act has paid at most once.
    {Truth::Fault::DOUBLED, "{} has paid twice for {} {}{}",
     "SELECT account, why, act, '' FROM book WHERE kind = 'points' AND amount < 0 "
     "GROUP BY 1, 2, 3 HAVING count(*) > 1"},
};

}  // namespace

std::map<std::string, std::int64_t> Truth::of(Villager& villager) const {
    const std::string account = villager.userId();
    auto& database = server_.database();
    Amounts amounts;
    for (const server::Row& row : database.rows(SHOWN, {account})) {
        amounts[row.text(0) + " " + row.text(1)] = row.number(2);
    }
    addDecks(account, amounts);
    addLevel(account, amounts);
    for (const server::Row& row : database.rows(FRIENDS, {account})) {
        amounts["friend " + row.text(0)] = 1;
    }
    for (const server::Row& row : database.rows(MESSAGES, {account})) {
        amounts["message " + row.text(0)] = 1;
    }
    if (villager.knowsRank()) addRank(account, amounts);
    if (villager.knowsTournaments()) addTournament(account, amounts);
    if (!villager.knowsQuests()) return amounts;
    for (const server::Row& row : database.rows(QUESTS, {account})) {
        amounts["quest " + row.text(0)] = 1 + row.number(1);
    }
    return amounts;
}

void Truth::addDecks(const std::string& account, Amounts& amounts) const {
    for (const server::Row& row : server_.database().rows(DECKS, {account})) {
        const std::string deck = "deck " + row.text(0);
        amounts[deck + " with castle " + row.text(2)] = 1;
        for (const std::string& card : quill::readTexts(*platform::parseJson(row.text(1)))) {
            ++amounts[deck + card];
        }
    }
}

void Truth::addLevel(const std::string& account, Amounts& amounts) const {
    const json::object level = server_.rooms().results().levelOf(account);
    amounts["level"] = quill::toWhole(level.at("playerLevel"));
    amounts["experience"] = quill::toWhole(level.at("playerExp"));
}

void Truth::addRank(const std::string& account, Amounts& amounts) const {
    const auto place = server_.database().row(LADDER, {account});
    if (!place) return;
    amounts["stars"] = place->number(0);
    amounts["rank"] = ranks_.rankOf(place->number(0));
    amounts["highest rank"] = place->number(1);
}

void Truth::addTournament(const std::string& account, Amounts& amounts) const {
    const auto entries = server_.database().row(FREE_ENTRIES, {account});
    if (entries) amounts["free entries"] = entries->number(0);
    const auto run = server::Runs(server_.database()).current(account);
    if (!run) return;
    for (const std::string& team : run->teams) amounts["tournament faction " + team] = 1;
    for (const std::string& card : run->cards) ++amounts["tournament card " + card];
    amounts["tournament wins"] = run->wins();
    amounts["tournament losses"] = run->losses();
}

std::string Truth::reasons() const {
    std::string reasons;
    for (const server::Row& row : server_.database().rows(
             "SELECT why, count(DISTINCT account || act) FROM book GROUP BY 1 ORDER BY 2 DESC")) {
        reasons += fmt::format(" {}={}", row.text(0), row.number(1));
    }
    return reasons;
}

std::vector<Truth::Fault> Truth::faults() const {
    std::vector<Fault> faults;
    for (const auto& [kind, text, question] : QUESTIONS) {
        for (const server::Row& row : server_.database().rows(question)) {
            faults.push_back({kind, fmt::format(fmt::runtime(text), row.text(0), row.text(1),
                                                row.text(2), row.text(3))});
        }
    }
    return faults;
}

}  // namespace lab

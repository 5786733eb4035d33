/*
 * Works out how many matches each quest takes with a beginner's deck. It builds one deck for each
 * faction, lets the computer play them against each other, and collects what the decks did. Then
 * it divides the quantity of each quest by what an average match is worth for it, and prints the
 * result.
 */
#include "labs/life/QuestTimes.h"

#include <fmt/core.h>

#include <algorithm>
#include <mutex>
#include <string>
#include <vector>

#include "base/JsonLists.h"
#include "economy/Card.h"
#include "labs/match/QuickMatch.h"
#include "platform/data/Json.h"
#include "rules/state/content/Content.h"
#include "rules/state/match/Match.h"
#include "server/content/TableRows.h"
#include "server/matches/DeckBook.h"
#include "server/quests/QuestTable.h"

namespace lab {

namespace {

/// What one deck has done in all its matches.
struct Record {
    server::Deck deck;
    std::vector<server::Deed> deeds = {};
    int matches = 0;
};

/// Those with which players begin: each faction brings one.
std::vector<Record> firstDecks(const json::object& tables) {
    std::vector<Record> records;
    for (const json::value& faction : tables.at("Team").get_array()) {
        server::Deck deck{.teams = {quill::toPlainText(faction.at("name"))}};
        for (const json::value* cards :
             {&faction.at("gift"), &tables.at("Economy").at(0).at("newPlayerCards")}) {
            std::ranges::copy(quill::readCards(quill::readTexts(*cards)),
                              std::back_inserter(deck.cards));
        }
        records.push_back({std::move(deck)});
    }
    return records;
}

/// How much for the quest a match brings, of which half are won.
double worthOf(const Record& record, const server::Quest& quest) {
    // As the quest wants it.
    quill::Match match;
    // Both flags are set, so a quest that asks for either kind of match can count the deeds.
    match.isSinglePlayer = match.isRanked = true;
    const auto counts = [&](const server::Deed& deed) { return quest.counts(deed, match); };
    const auto& teams = record.deck.teams;
    double worth = 0;
    if (counts({.counter = "match", .teams = teams})) worth += 1;
    // Half of the matches are won, so a win is worth 0.5 a match. If nothing else counts, a quest
    // for 2 wins takes 2 / 0.5 = 4 matches.
    if (counts({.counter = "win", .teams = teams})) worth += 0.5;
    for (const server::Deed& deed : record.deeds) {
        if (counts(deed)) worth += double(deed.amount) / record.matches;
    }
    return worth;
}

}  // namespace

bool showQuestTimes() {
    constexpr double MOST = 5;   // matches
    constexpr int MATCHES = 20;  // with each deck
    const SharedContent content = loadContent();
    std::vector<Record> records = firstDecks(*content->tables());
    std::mutex mutex;
    forEachMatch(int(records.size()) * MATCHES, [&](int number) {
        // Each deck is first in 20 matches, and the opponent moves on by one each round. With 5
        // decks, match 7 is deck 2 against (2 + 1 + 1) % 5 = 4.
        const std::size_t first = std::size_t(number) % records.size();
        const std::size_t second =
            (first + 1 + std::size_t(number) / records.size()) % records.size();
        QuickMatch match(content, records[first].deck, records[second].deck, std::uint64_t(number));
        match.isWatched = true;
        Computer players[] = {{.skill = BRIEF}, {.skill = BRIEF}};
        match.playOut(std::ref(players[0]), std::ref(players[1]));
        // The decks are only read while the matches run, but deeds and counts change, so these
        // need the lock. Only the first side is recorded, which keeps the count in step with the
        // deeds.
        const std::lock_guard lock(mutex);
        std::ranges::move(match.deeds["first"], std::back_inserter(records[first].deeds));
        ++records[first].matches;
    });

    int faults = 0;
    const server::QuestTable quests(*content->tables());
    for (const server::Quest& quest : quests.all()) {
        // Whoever has none of the others has the first one.
        const auto record = std::ranges::find_if(records, [&](const Record& each) {
            return quest.wantedFaction().empty() || each.deck.teams[0] == quest.wantedFaction();
        });
        // A quest for which the deck does nothing has a worth of 0. The division then gives
        // infinity, which counts as too long.
        const double needed = quest.quantity / worthOf(*record, quest);
        const bool isTooLong = needed > MOST;
        faults += isTooLong;
        fmt::print("{:<20}{:<10}{:5.1f}{}\n", quest.name, record->deck.teams[0], needed,
                   isTooLong ? "  takes too long" : "");
    }
    return faults == 0;
}

}  // namespace lab

/*
 * Loads the quests of a content version, finds them by name and decides whether a deed in a match
 * counts for one: the counter must be the same, and every further condition must hold.
 */
#include "server/quests/QuestTable.h"

#include <algorithm>

#include "rules/state/match/Match.h"
#include "server/content/TableRows.h"
#include "server/matches/MatchNews.h"

namespace server {

namespace {

bool isAmong(const std::string& wanted, const std::vector<std::string>& words) {
    // A condition left empty in the content accepts everything.
    return wanted.empty() || std::ranges::count(words, wanted) > 0;
}

bool isOfMode(std::string_view mode, const quill::Match& match) {
    // A game against the computer that came about through matchmaking isn't practice.
    if (mode == "practice") return match.isSinglePlayer && !match.isFromMatchmaking;
    if (mode == "ranked") return match.isRanked;
    // An empty or unknown mode sets no limit.
    return true;
}

}  // namespace

bool Quest::counts(const Deed& deed, const quill::Match& match) const {
    return deed.counter == counter && isAmong(team, deed.teams) &&
           isAmong(creatureType, deed.creatureTypes) && isAmong(card, deed.cardKinds) &&
           isOfMode(mode, match);
}

QuestTable::QuestTable(const json::object& tables) : quests_(loadRows<Quest>(tables, "Quest")) {}

const Quest* QuestTable::find(std::string_view name) const {
    const auto found = std::ranges::find(quests_, name, &Quest::name);
    return found == quests_.end() ? nullptr : &*found;
}

}  // namespace server

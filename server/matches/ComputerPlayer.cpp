/*
 * Hands a computer's turn to a Planner and picks which of its starting cards to swap. planTurn
 * takes the skill from the match's handicap, or the fixed calm one for a scenario, and adds the
 * time that is left.
 */
#include "server/matches/ComputerPlayer.h"

#include <algorithm>
#include <iterator>
#include <set>

#include "base/JsonLists.h"
#include "server/content/TableRows.h"
#include "server/matches/computer/Planner.h"

namespace server {

namespace {

constexpr std::int32_t EXPENSIVE = 4;  // gold

/// Scenarios teach, so their opponent plays plainly, and rather waits than comes too soon.
constexpr Planner::Skill CALM = {.width = 1, .foresight = 0, .carelessness = 4, .isSimple = true};

}  // namespace

Plan planTurn(const Situation& situation, const std::shared_ptr<const quill::Content>& content) {
    const MatchRecord& match = situation.record;
    Planner::Skill skill = match.scenario.empty() ? skillWith(match.newness) : CALM;
    skill.seconds = situation.secondsLeft;
    return Planner(situation, content, skill).plan();
}

std::vector<std::int32_t> planPicks(const json::value& offer, const json::object& tables) {
    std::set<std::string> expensive;
    for (const quill::Received& card : rowsOf(tables, "Spell")) {
        if (card.whole("cost") >= EXPENSIVE) expensive.insert(card.text("name"));
    }
    // The answers keep the order of the offer: cards that cost 2, 4 and 5 give 0, 1, 1. A name
    // that the table lacks isn't in the set and stays.
    return quill::readList<std::int32_t>(offer, [&](const json::value& name) {
        return expensive.contains(quill::toPlainText(name));
    });
}

}  // namespace server

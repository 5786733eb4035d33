#include "server/matches/ComputerPlayer.h"

#include <algorithm>
#include <iterator>
#include <set>

#include "base/JsonLists.h"
#include "server/matches/computer/Planner.h"

namespace server {

using platform::member;
using quill::toPlainText;
using quill::toWhole;

namespace {

constexpr std::int32_t EXPENSIVE = 4;  // gold

/// Scenarios teach, so their opponent doesn't think far and often overlooks something.
constexpr Planner::Skill BEGINNER = {.width = 1, .foresight = 0, .carelessness = 3};

/// Against new players it plays like one, too, and grows with them.
constexpr Planner::Skill WITH_NEW_PLAYERS[] = {
    {},
    {.width = 8, .ends = 30, .foresight = 2, .carelessness = 0.5},
    {.width = 4, .ends = 10, .foresight = 1, .carelessness = 1},
    {.width = 3, .foresight = 0, .carelessness = 1.5},
    {.width = 2, .foresight = 0, .carelessness = 2},
    BEGINNER,
};
constexpr std::size_t MATCHES_A_STEP = 2;

Planner::Skill skillFor(const json::object& match) {
    if (!toPlainText(member(match, "scenario")).empty()) return BEGINNER;
    const auto newness = std::size_t(std::max(toWhole(member(match, "newness")), 0));
    Planner::Skill skill = WITH_NEW_PLAYERS[std::min(newness, std::size(WITH_NEW_PLAYERS) - 1)];
    // A spell at nobody looks broken, not careless.
    skill.isThrifty = skill.carelessness > 0;
    return skill;
}

}  // namespace

Plan planTurn(const Situation& situation, const std::shared_ptr<const quill::Content>& content) {
    Planner::Skill skill = skillFor(situation.record);
    skill.seconds = situation.secondsLeft;
    return Planner(situation, content, skill).plan();
}

int newnessOf(std::size_t finishedMatches) {
    const std::size_t steps = finishedMatches / MATCHES_A_STEP;
    return int(std::size(WITH_NEW_PLAYERS) - 1 - std::min(steps, std::size(WITH_NEW_PLAYERS) - 1));
}

std::vector<std::int32_t> planPicks(const json::value& offer, const json::object& tables) {
    std::set<std::string> expensive;
    for (const json::value& card : member(tables, "Spell").get_array()) {
        if (toWhole(member(card, "cost")) >= EXPENSIVE) {
            expensive.insert(toPlainText(member(card, "name")));
        }
    }
    return quill::readList<std::int32_t>(
        offer, [&](const json::value& name) { return expensive.contains(toPlainText(name)); });
}

}  // namespace server

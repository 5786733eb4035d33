/*
 * Recognises lessons by the scenario name of the current match. Most questions go through
 * scenario, whose empty answer makes them all false without a match or in a replay; isTurnCount
 * reads the match directly and so also answers in a replay.
 */
#include "rules/state/match/IsTutorialStrategy.h"

#include <fmt/core.h>

#include <algorithm>
#include <array>

#include "rules/state/match/Match.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/ReplayStrategy.h"
#include "rules/state/outside/Seat.h"

namespace quill {

INJECTABLE(IsTutorialStrategy)

namespace {

constexpr std::array<std::string_view, 5> WITHOUT_GOLD = {
    "nux_1_jun_2017", "nux_puzzle_1", "nux_puzzle_2", "nux_puzzle_3", "nux_puzzle_4"};

}  // namespace

std::string_view IsTutorialStrategy::scenario() const {
    if (!match_->current() || replay_->isReplay()) return {};
    // The view points into the match's own text, so it must not be kept beyond the match.
    return match_->current()->scenario;
}

bool IsTutorialStrategy::isAnyTutorialMatch() const { return isNameTutorialScenario(scenario()); }

bool IsTutorialStrategy::isPuzzleMatch() const { return scenario().starts_with("nux_puzzle"); }

bool IsTutorialStrategy::isTutorialMatchNamed(std::string_view name) const {
    constexpr std::string_view BEGIN = "nux_";
    const std::string_view own = scenario();
    // The name is given without its beginning: "1" fits "nux_1", but not "nux_1_jun_2017".
    return own.starts_with(BEGIN) && own.substr(BEGIN.size()) == name;
}

bool IsTutorialStrategy::isTutorialNumber(std::int32_t number) const {
    return scenario() == fmt::format("nux_{}_jun_2017", number);
}

bool IsTutorialStrategy::isTurnCount(std::int32_t count) const {
    if (!match_->current()) return false;
    const bool isSecond = seat_->userId() == match_->current()->player2;
    // For a count of 3, the second player needs turnCount 3 and anyone else 2.
    return match_->matchData()->turnCount == (isSecond ? count : count - 1);
}

bool IsTutorialStrategy::isTutorialHideGold() const {
    return std::ranges::find(WITHOUT_GOLD, scenario()) != WITHOUT_GOLD.end();
}

bool IsTutorialStrategy::isCardHelpTutorial() const {
    // Whole names are compared, so "nux_1_jun_2017" is not meant by "nux_1".
    return scenario() == "nux_1" || scenario() == "nux_puzzle_3";
}

bool IsTutorialStrategy::isCostHelpTutorial() const {
    return scenario() == "nux_1" || scenario() == "nux_2";
}

bool IsTutorialStrategy::isBeforeReachIsExplained() const {
    constexpr std::int32_t EXPLAINED = 4;
    // The name is tested first, which also ensures that there is a match before its data is read.
    // Turn counts up to 3 pass, 4 does not.
    return scenario() == "nux_1" && match_->matchData()->turnCount < EXPLAINED;
}

}  // namespace quill

#pragma once

#include <cstdint>
#include <string_view>

#include "base/Inject.h"

namespace quill {

class MatchModel;
class ReplayStrategy;
class Seat;

/// What the rules ask about the tutorial. Watching a replay is no tutorial.
class IsTutorialStrategy {
public:
    bool isAnyTutorialMatch() const;
    bool isPuzzleMatch() const;
    /// Whether a match of this scenario is one of the tutorial.
    static bool isNameTutorialScenario(std::string_view name) { return name.starts_with("nux_"); }
    /// Whether this is one of the earlier lessons, by the end of its name.
    bool isTutorialMatchNamed(std::string_view name) const;
    /// Whether this is the tutorial's match of that number.
    bool isTutorialNumber(std::int32_t number) const;
    /// Whether the turn has this number, or for the first player the one before.
    bool isTurnCount(std::int32_t count) const;
    /// Whether the match plays without gold.
    bool isTutorialHideGold() const;
    // Whether the cards of the hand explain their numbers, and their cost.
    bool isCardHelpTutorial() const;
    bool isCostHelpTutorial() const;
    /// Movement and range are left out in the first turns of the first lesson.
    bool isBeforeReachIsExplained() const;

private:
    std::string_view scenario() const;

    Inject<MatchModel> match_;
    Inject<ReplayStrategy> replay_;
    Inject<Seat> seat_;
};

}  // namespace quill

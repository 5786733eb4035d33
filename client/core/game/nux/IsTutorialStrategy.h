#pragma once

#include <string_view>

#include "framework/injector/Inject.h"

namespace client {

class MatchModel;
class ReplayStrategy;

/// What the rules ask about the tutorial. Watching a replay is no tutorial.
class IsTutorialStrategy {
public:
    bool isAnyTutorialMatch() const;
    /// Whether the match plays without gold.
    bool isTutorialHideGold() const;

private:
    std::string_view scenario() const;

    Inject<MatchModel> match_;
    Inject<ReplayStrategy> replay_;
};

}  // namespace client

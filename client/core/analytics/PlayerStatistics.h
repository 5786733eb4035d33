#pragma once

#include <cstdint>
#include <functional>

namespace quill {

/// What the analytics service learns of the player beside the account. Each model that knows one of
/// these numbers sets the function that gives it; until then it is 0.
struct PlayerStatistics {
    using Count = std::function<std::int32_t()>;

    Count decks = none;
    Count friends = none;
    Count scenariosComplete = none;
    Count factionsUnlocked = none;
    Count freeDraftEntries = none;
    Count draftMaxWins = none;
    Count rank = none;
    Count rankPoints = none;

private:
    static std::int32_t none() { return 0; }
};

}  // namespace quill

#pragma once

#include <string>
#include <string_view>

#include "base/BusListener.h"
#include "base/OrderedMap.h"

namespace quill {

class Seat;
class TutorialMemory;

/// Remembers which steps of the tutorial are done: most for each account, some for the
/// installation.
class NuxModel : public BusListener {
public:
    static constexpr const char* REPO = "userNux";
    static constexpr const char* FIRST_MATCH = "FirstMatch";
    static constexpr Event<> STEP_COMPLETE{"nuxStepComplete"};

    void complete(std::string_view step);
    bool isComplete(std::string_view step);
    /// How often the player has tried the scenario since the start of the program.
    std::int32_t getAttemptCount(std::string_view scenario) const {
        return attempts_.get(scenario);
    }
    void addAttempt(const std::string& scenario) { ++attempts_[scenario]; }

    bool cantEndTurnYet = false;  // the player's turn has only just begun

private:
    std::string keyOf(std::string_view step);

    Inject<Seat> seat_;
    Inject<TutorialMemory> memory_;
    OrderedMap<std::int32_t> attempts_;
};

}  // namespace quill

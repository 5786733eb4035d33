#pragma once

#include <string>
#include <string_view>

#include "base/BusListener.h"
#include "base/OrderedMap.h"
#include "platform/data/JsonFwd.h"

namespace quill {

class Seat;
class TutorialMemory;

/// Remembers which steps of the tutorial are done: most for each account, some for the
/// installation.
class NuxModel : public BusListener {
public:
    static constexpr const char* REPO = "userNux";
    static constexpr const char* FIRST_MATCH = "FirstMatch";
    /// The same for one account.
    static constexpr const char* LESSONS_BEGUN = "StartNux";
    /// The player has been to their cards, or was shown the way there.
    static constexpr const char* CARDS_SHOWN = "PromptMyCards";
    /// Whether they want to add an address and a password is asked once.
    static constexpr const char* ADDRESS_ASKED = "AskForAddress";
    static constexpr Event<> STEP_COMPLETE{"nuxStepComplete"};

    void complete(std::string_view step);
    /// The first time is reported if the step is one of those that count, or always, with details.
    void complete(std::string_view step, bool alwaysTrack, const json::object& details);
    bool isComplete(std::string_view step);
    /// How often the player has tried the scenario since the start of the program.
    std::int32_t getAttemptCount(std::string_view scenario) const {
        return attempts_.get(scenario);
    }
    void addAttempt(const std::string& scenario) { ++attempts_[scenario]; }

    // Known only as long as the program runs.
    bool cantEndTurnYet = false;       // the player's turn has only just begun
    bool freezeRedTiles = false;       // what an enemy threatens stays marked
    bool doingPacksTutorial = false;   // the way leads to the pack that the lessons brought
    bool canClickPacksButton = false;  // and the player has been shown where it is
    // What the start screen says when the quest log is closed.
    bool showPractice = false;
    bool showBattle = false;

private:
    std::string keyOf(std::string_view step);

    Inject<Seat> seat_;
    Inject<TutorialMemory> memory_;
    OrderedMap<std::int32_t> attempts_;
};

}  // namespace quill

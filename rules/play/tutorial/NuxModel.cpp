#include "rules/play/tutorial/NuxModel.h"

#include <algorithm>

#include "platform/data/Json.h"
#include "rules/state/outside/Seat.h"
#include "rules/state/outside/TutorialMemory.h"

namespace quill {

INJECTABLE(NuxModel)

namespace {

constexpr std::string_view OF_THE_INSTALLATION[] = {NuxModel::FIRST_MATCH, "DeckEditInstructions",
                                                    "DeckEditComplete"};

}  // namespace

std::string NuxModel::keyOf(std::string_view step) {
    std::string key(step);
    if (std::ranges::count(OF_THE_INSTALLATION, step) > 0) return key;
    const std::string player = seat_->userId();
    return key + "_" + (player.empty() ? "null" : player);
}

void NuxModel::complete(std::string_view step) { complete(step, false, {}); }

void NuxModel::complete(std::string_view step, bool alwaysTrack, const json::object& details) {
    if (!isComplete(step)) {
        memory_->add(keyOf(step));
        memory_->report(step, alwaysTrack, details);
    }
    send(STEP_COMPLETE);
}

bool NuxModel::isComplete(std::string_view step) { return memory_->has(keyOf(step)); }

}  // namespace quill

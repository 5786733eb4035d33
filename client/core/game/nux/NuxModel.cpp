/*
 * Stores finished tutorial steps in local storage, where the mere presence of a key means done.
 */
#include "core/game/nux/NuxModel.h"

#include <algorithm>

#include "core/user/User.h"
#include "framework/storage/ILocalStorage.h"
#include "platform/data/Json.h"

namespace client {

INJECTABLE(NuxModel)

namespace {

constexpr std::string_view OF_THE_INSTALLATION[] = {NuxModel::FIRST_MATCH, "DeckEditInstructions",
                                                    "DeckEditComplete"};

}  // namespace

// A shared step such as "FirstMatch" keeps its bare name; for user "42" a step "Intro" becomes
// "Intro_42".
std::string NuxModel::keyOf(std::string_view step) {
    const bool shared = std::ranges::count(OF_THE_INSTALLATION, step) > 0;
    return std::string(step) + (shared ? "" : "_" + user_->userId());
}

void NuxModel::complete(std::string_view step) {
    // Repeating a step writes nothing new, yet STEP_COMPLETE is still sent.
    if (!isComplete(step)) storage_->setData(REPO, keyOf(step), true);
    send(STEP_COMPLETE);
}

bool NuxModel::isComplete(std::string_view step) {
    return !storage_->getData(REPO, keyOf(step)).is_null();
}

}  // namespace client

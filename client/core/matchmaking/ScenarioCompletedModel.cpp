/*
 * Keeps the won scenarios in memory and in local storage, and announces each change with UPDATED.
 * Server data replaces the list, while a won match adds a single name. A change of user empties
 * the memory but not the storage.
 */
#include "client/core/matchmaking/ScenarioCompletedModel.h"

#include <algorithm>

#include "base/JsonLists.h"
#include "client/core/account/User.h"
#include "client/core/match/MatchResultEvent.h"
#include "client/core/matchmaking/ScenarioRepository.h"
#include "client/framework/identity/UserEvent.h"
#include "client/framework/storage/ILocalStorage.h"

namespace quill {

INJECTABLE(ScenarioCompletedModel)

namespace {

constexpr const char* REPO = "scenario_complete";

}  // namespace

void ScenarioCompletedModel::postConstruct() {
    listen(UserEvent::CHANGED, &ScenarioCompletedModel::forget);
    listen(MatchResultEvent::REDEEMED, &ScenarioCompletedModel::onResult);
}

// The user's id keeps players of one device apart: "u7" gives "scenario_complete|u7".
std::string ScenarioCompletedModel::key() const {
    return std::string(REPO) + "|" + user_->userId();
}

void ScenarioCompletedModel::loadFromServer(const std::vector<std::string>& names) {
    complete_ = names;
    loadedFor_ = user_->userId();
    keep();
}

void ScenarioCompletedModel::markComplete(const std::string& name) {
    // A scenario won again causes neither a write nor an event.
    if (std::ranges::count(complete_, name) > 0) return;
    complete_.push_back(name);
    keep();
}

void ScenarioCompletedModel::keep() {
    storage_->setData(REPO, key(), writeList(complete_));
    send(UPDATED);
}

// Storage is asked as well, so that earlier wins count while the memory is still empty.
bool ScenarioCompletedModel::isComplete(std::string_view name) const {
    return std::ranges::count(complete_, name) > 0 ||
           std::ranges::count(readTexts(storage_->getData(REPO, key())), name) > 0;
}

const ScenarioMatchData* ScenarioCompletedModel::getNext(std::string_view group) const {
    for (const ScenarioMatchData* scenario : scenarios_->getGroup(group)) {
        if (!isComplete(scenario->name)) return scenario;
    }
    return nullptr;
}

bool ScenarioCompletedModel::isLoaded() const {
    // An empty id means that nothing was loaded, even if the current user's id were empty too.
    return !loadedFor_.empty() && loadedFor_ == user_->userId();
}

void ScenarioCompletedModel::forget() {
    complete_.clear();
    loadedFor_.clear();
}

void ScenarioCompletedModel::onResult(const wire::MatchRedeemed& result) {
    // Lost matches and those without a scenario change nothing.
    if (!result.scenario.empty() && result.victory) markComplete(result.scenario);
}

}  // namespace quill

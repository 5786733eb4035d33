/*
 * Keeps in local storage when the quest log was last seen and the names of the quests already
 * looked at. Nothing is held in memory: both recognise() and markSeen() read the stored names
 * first and write them back only when needed.
 */
#include "client/core/quests/TodaysGoalTracking.h"

#include <algorithm>

#include "base/Injector.h"
#include "base/JsonLists.h"
#include "client/core/account/User.h"
#include "client/framework/storage/ILocalStorage.h"
#include "platform/tween/Clock.h"

namespace quill {

INJECTABLE(TodaysGoalTracking)

namespace {

constexpr const char* TIME = "time";
constexpr const char* QUESTS = "quests";

}  // namespace

// The user id is part of the key, so players who share a device keep separate marks: id 42 gives
// "todaysGoal|42".
std::string TodaysGoalTracking::repo() const { return "todaysGoal|" + user_->userId(); }

double TodaysGoalTracking::lastSeen() const { return toReal(storage_->getData(repo(), TIME)); }
void TodaysGoalTracking::setSeen() { storage_->setData(repo(), TIME, clock_->wallTime()); }

std::vector<std::string> TodaysGoalTracking::seenQuests() const {
    return readTexts(storage_->getData(repo(), QUESTS));
}

void TodaysGoalTracking::recognise(const std::vector<QuestPtr>& quests) {
    const auto before = seenQuests();
    std::vector<std::string> seen;
    for (const QuestPtr& quest : quests) {
        if (std::ranges::count(before, quest->name) == 0) continue;
        quest->displayAsNew = false;
        seen.push_back(quest->name);
    }
    if (seen.size() != before.size()) storage_->setData(repo(), QUESTS, writeList(seen));
}

void TodaysGoalTracking::markSeen(UserQuest& quest) {
    quest.displayAsNew = false;
    auto seen = seenQuests();
    // A name that is stored already needs no second entry and no write.
    if (std::ranges::count(seen, quest.name) > 0) return;
    seen.push_back(quest.name);
    storage_->setData(repo(), QUESTS, writeList(seen));
}

}  // namespace quill

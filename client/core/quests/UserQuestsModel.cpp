/*
 * Holds a copy of the server's quest list and decides when to ask for it again and when to open
 * the quest log. load() sends the question, and onQuests(), registered in postConstruct(), takes
 * the answer, sorts it, clears the marks of seen quests and sends UPDATED. checkCache() asks only
 * if isLoaded() finds the copy outdated, which fullReset() and onBreak() bring about. The log
 * opens by way of showIfHaveQuests(), showPopup(), immediateDisplay() and open().
 */
#include "client/core/quests/UserQuestsModel.h"

#include <algorithm>
#include <cmath>

#include "base/Inject.h"
#include "base/JsonLists.h"
#include "client/controller/CallbackAfterLoads.h"
#include "client/controller/StateController.h"
#include "client/controller/States.h"
#include "client/controller/WindowController.h"
#include "client/core/account/User.h"
#include "client/core/content/CMSSwitcher.h"
#include "client/core/match/PopupSequenceController.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "client/core/tutorial/TutorialProgress.h"
#include "client/framework/identity/UserEvent.h"
#include "client/framework/storage/ILocalStorage.h"
#include "platform/tween/Clock.h"
#include "rules/play/tutorial/NuxModel.h"

namespace quill {

/// Remembers on this device what the player has seen of their quests.
class TodaysGoalTracking {
public:
    /// When they last saw the quest log, in milliseconds since 1970; 0 for never.
    double lastSeen() const;
    void setSeen();

    /// Takes the mark of a new quest from those that were seen, and forgets those that are gone.
    void recognise(const std::vector<QuestPtr>& quests);
    void markSeen(UserQuest& quest);

private:
    std::string repo() const;
    std::vector<std::string> seenQuests() const;

    Inject<ILocalStorage> storage_;
    Inject<User> user_;
    Inject<platform::Clock> clock_;
};

INJECTABLE(TodaysGoalTracking)

namespace {

constexpr const char* TIME = "time";
constexpr const char* QUESTS = "quests";

}  // namespace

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
    // With a and b stored and b and c in the new list, seen holds only b; 1 differs from 2, so a
    // is dropped from storage. c keeps its mark until markSeen().
    if (seen.size() != before.size()) storage_->setData(repo(), QUESTS, writeList(seen));
}

void TodaysGoalTracking::markSeen(UserQuest& quest) {
    quest.displayAsNew = false;
    auto seen = seenQuests();
    if (std::ranges::count(seen, quest.name) > 0) return;
    seen.push_back(quest.name);
    storage_->setData(repo(), QUESTS, writeList(seen));
}

INJECTABLE(UserQuestsModel)

namespace {

constexpr double FRESH = 7200;                      // seconds
constexpr double WEEK = 604800;                     // seconds
// Eight hours, 28800000 in all; it is compared with wall time in milliseconds, unlike the two
// above.
constexpr double LONGEST_UNSEEN = 8 * 3600 * 1000;  // milliseconds

}  // namespace

void UserQuestsModel::postConstruct() {
    requests_->addListener(life_, this, &UserQuestsModel::onQuests);
    listen(UserEvent::CHANGED, &UserQuestsModel::fullReset);
    listen(SERVER_CONFIG_UPDATED, &UserQuestsModel::onBreak);
}

/// After the lessons the start screen speaks of quests; before that they would only confuse.
bool UserQuestsModel::knowsQuests() const {
    // The lessons are required in either case. An account of eight days (691200 seconds) then
    // needs no finished step, while one of exactly seven days still does.
    return lessons_->isAllTutorialMatchComplete() &&
           (nux_->isComplete("Track_ShowQuestsPopup") || user_->getAccountAgeSeconds() > WEEK);
}

void UserQuestsModel::load(std::function<void(bool)> callback) {
    if (knowsQuests()) {
        requests_->ask(metaQuestion(wire::GetQuests(), {}, {.isShared = true}),
                       std::move(callback));
    } else if (callback) {
        // Nothing was asked, but it counts as success. An empty std::function would throw when
        // called, hence the check.
        callback(true);
    }
}

void UserQuestsModel::checkCache() {
    if (!isLoaded()) load();
}

bool UserQuestsModel::isLoaded() const {
    // With none announced, untilNextQuest() is 0 as well; without the first condition such a list
    // would always look outdated.
    const bool isNextThere = nextQuest_ > 0 && untilNextQuest() <= 0;
    // Still valid at exactly 7200 seconds: a list heard at 1000 holds up to 8200.
    return isKnown_ && !isNextThere && clock_->seconds() - heardAt_ <= FRESH;
}

// What the player did while the line was down was told to nobody, and another day may have begun.
void UserQuestsModel::onBreak() {
    // Unlike fullReset(), this keeps the old list, so there is something to show until the answer
    // comes.
    isKnown_ = false;
    if (windows_->isShown(Windows::QUEST_LOG)) load();
}

void UserQuestsModel::fullReset() {
    isKnown_ = false;
    list_.clear();
}

double UserQuestsModel::untilNextQuest() const {
    return std::max(0.0, nextQuest_ - clock_->seconds());
}

void UserQuestsModel::onQuests(const wire::QuestList& answer) {
    // An answer without a list changes nothing, neither the quests nor the time they were heard.
    if (!knowsQuests() || !answer.quests) return;
    list_.clear();
    for (const wire::HeldQuest& quest : *answer.quests) {
        // The count is taken before the new quest is added, so ordinals run 0, 1, 2 in the
        // server's order and keep that order after the sort.
        list_.push_back(std::make_shared<UserQuest>(UserQuest{quest, getQuestCount()}));
    }
    // Highest first, equals in the server's order: priorities 1, 5, 5 with ordinals 0, 1, 2 end up
    // as ordinals 1, 2, 0.
    std::ranges::stable_sort(list_, std::ranges::greater(), &UserQuest::priority);
    // Must come before UPDATED, so that listeners don't see a quest as new that was looked at
    // before.
    memory_->recognise(list_);
    isKnown_ = true;
    heardAt_ = clock_->seconds();
    canDelete_ = answer.canDelete;
    const auto wait = double(answer.nextQuestTime.value_or(0));
    // Turns a waiting time into a moment on the client's clock: 60 seconds heard at 100.7 give
    // 160. A missing or zero time gives 0.
    nextQuest_ = wait > 0 ? std::floor(clock_->seconds() + wait) : 0;
    send(QuestEvent::UPDATED);
}

bool UserQuestsModel::hasPracticeQuest() const {
    return std::ranges::any_of(list_,
                               [](const QuestPtr& each) { return each->name == "noob_practice"; });
}

void UserQuestsModel::updateQuantityByName(std::int32_t quantity, std::string_view name) {
    UserQuest* found = nullptr;
    // Of several, the one that this is the next step of.
    for (const QuestPtr& quest : list_) {
        if (quest->name != name) continue;
        const bool isNextStep = quest->quantityComplete == quantity - 1;
        // For quantity 5 and two quests of that name at 4 and 2, the first is the next step and
        // the second can't displace it. If none fits, the last of that name is taken.
        if (isNextStep || !found || found->quantityComplete != quantity - 1) found = quest.get();
    }
    if (!found) return;
    found->quantityComplete = quantity;
    send(QuestEvent::UPDATED);
}

void UserQuestsModel::deleteQuest(const std::string& name) { runAlone(replace(name)); }

// The name is taken by value, so it lives in the coroutine; a reference could dangle once
// deleteQuest() has returned.
Chain<> UserQuestsModel::replace(std::string name) {
    co_await requests_->ask(wire::DeleteQuest{std::move(name)});
}

void UserQuestsModel::markSeen(UserQuest& quest) { memory_->markSeen(quest); }

bool UserQuestsModel::isWorthShowing() const {
    const bool hasNew = std::ranges::any_of(list_, &UserQuest::displayAsNew);
    const auto now = static_cast<double>(clock_->wallTime());
    // For a player who never looked, lastSeen() is 0, so the difference is far beyond eight hours.
    return knowsQuests() && (hasNew || now - memory_->lastSeen() >= LONGEST_UNSEEN);
}

void UserQuestsModel::showIfHaveQuests() {
    if (!isWorthShowing()) return;
    showPopup();
    memory_->setSeen();
}

void UserQuestsModel::showPopup() {
    loads_->execute([this] {
        // Presents come first.
        if (popups_->waitToDisplay() && !states_->inGame()) {
            return restart(1, &UserQuestsModel::showPopup);
        }
        const std::string& state = states_->state();
        if (state == States::START_SCREEN || state == States::NEW_GAME_MULTIPLAYER) {
            immediateDisplay();
        }
    });
}

void UserQuestsModel::immediateDisplay(bool intentional) {
    if (states_->inGame() || !windows_->has(Windows::QUEST_LOG)) return;
    for (const char* open : {Windows::QUEST_LOG, Windows::DRAFT_MATCH, Windows::DRAFT_COMPLETE}) {
        if (windows_->isShown(open)) return;
    }
    // The load may end later, so the callback is bound to life_ before it may touch this object.
    content_->loadLatestOrFail(life_.guard([this](const std::string&) { open(); }), !intentional);
}

void UserQuestsModel::open() {
    windows_->showWindow(Windows::QUEST_LOG);
    memory_->setSeen();
}

}  // namespace quill

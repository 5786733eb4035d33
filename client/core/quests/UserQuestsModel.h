#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "client/controller/BusDispatcher.h"
#include "client/core/quests/UserQuest.h"
#include "platform/data/JsonFwd.h"
#include "wire/messages/Quests.h"

namespace platform {
class Clock;
}

namespace quill {

class CMSSwitcher;
class CallbackAfterLoads;
class NuxModel;
class PopupSequenceController;
class SocketMetaGameRequestManager;
class StateController;
class TodaysGoalTracking;
class TutorialProgress;
class User;
class WindowController;

/// The player's quests, as the server last told them. Nothing is counted here.
class UserQuestsModel : public BusDispatcher {
public:
    void postConstruct();

    /// Asks the server, unless the player has yet to hear of quests; the callback hears at once
    /// then.
    void load(std::function<void(bool success)> callback = {});
    /// The same unless what is known still holds.
    void checkCache();
    bool isLoaded() const;
    void fullReset();

    /// By priority.
    const std::vector<QuestPtr>& all() const { return list_; }
    std::int32_t getQuestCount() const { return static_cast<std::int32_t>(list_.size()); }
    bool hasPracticeQuest() const;
    /// Whether one may be sent away today.
    bool canDelete() const { return canDelete_; }
    /// Seconds until another one comes; 0 when none is announced, or it is there.
    double untilNextQuest() const;

    void updateQuantityByName(std::int32_t quantity, std::string_view name);
    void deleteQuest(const std::string& name);
    /// The player has looked at it.
    void markSeen(UserQuest& quest);

    /// Opens the quest log if there is something new in it, or the player hasn't looked for long.
    void showIfHaveQuests();
    /// Opens it unless a match is played. `intentional`: the player asks for it.
    void immediateDisplay(bool intentional = false);

private:
    bool isWorthShowing() const;
    void showPopup();
    void open();
    bool knowsQuests() const;
    void onBreak();
    void onQuests(const wire::QuestList& answer);
    Chain<> replace(std::string name);

    Inject<CMSSwitcher> content_;
    Inject<CallbackAfterLoads> loads_;
    Inject<NuxModel> nux_;
    Inject<PopupSequenceController> popups_;
    Inject<SocketMetaGameRequestManager> requests_;
    Inject<StateController> states_;
    Inject<TodaysGoalTracking> memory_;
    Inject<TutorialProgress> lessons_;
    Inject<User> user_;
    Inject<WindowController> windows_;
    Inject<platform::Clock> clock_;

    std::vector<QuestPtr> list_;
    bool isKnown_ = false;
    bool canDelete_ = false;
    // Seconds since the start of the client.
    double heardAt_ = 0;
    double nextQuest_ = 0;  // 0: none announced
};

}  // namespace quill

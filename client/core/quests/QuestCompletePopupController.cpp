/*
 * Queues a popup for each completed quest and sends SHOWN once it has been opened. The "_key" of a
 * message moves from waiting_ to seen_ in open(): while it waits, repeats are dropped, and
 * afterwards they are only answered with SHOWN again. Messages without a key pass by both sets.
 */
#include "client/core/quests/QuestCompletePopupController.h"

#include "client/controller/CallbackAfterLoads.h"
#include "client/controller/WindowController.h"
#include "client/core/results/PopupSequenceController.h"
#include "client/core/rewards/RewardEvent.h"
#include "client/framework/identity/UserEvent.h"

namespace quill {

INJECTABLE(QuestCompletePopupController)

namespace {
constexpr const char* WINDOW = "QuestCompletePopupView";
}

void QuestCompletePopupController::postConstruct() {
    listen(UserEvent::CHANGED, &QuestCompletePopupController::forget);
    listen(UserEvent::CLEAR, &QuestCompletePopupController::forget);
}

/// The sequence has dropped what waited there, too.
void QuestCompletePopupController::forget() { waiting_.clear(); }

void QuestCompletePopupController::show(const Received& quest) {
    const std::string key = quest.text("_key");
    // The server hasn't heard yet that it was seen.
    if (seen_.contains(key)) return send(RewardEvent::SHOWN, quest);
    // The window is checked before the insert, or a key could be left waiting with no popup to
    // clear it. For a key that waits already, second is false.
    if (!windows_->has(WINDOW) || (!key.empty() && !waiting_.insert(key).second)) return;
    loads_->executeBehindTitle([this, quest, key] {
        if (!key.empty() && !waiting_.contains(key)) return;  // somebody else plays now
        sequence_->show(PostMatchPopup::QUEST_COMPLETE, [this, quest] { open(quest); });
    });
}

void QuestCompletePopupController::open(const Received& quest) {
    const std::string key = quest.text("_key");
    const auto data = std::make_shared<DataMap>();
    data->set("quest", quest);
    windows_->showWindow(WINDOW, data);
    // Without a key there is nothing to remember, and SHOWN isn't sent.
    if (key.empty()) return;
    waiting_.erase(key);
    seen_.insert(key);
    send(RewardEvent::SHOWN, quest);
}

}  // namespace quill

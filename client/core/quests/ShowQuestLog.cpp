/*
 * Opens the quest log, either unasked or at the player's wish. The unasked way asks the model
 * whether it is worthwhile, then waits for loads and other popups and checks the state;
 * immediateDisplay() can also be called directly and skips that. Both end in open(), after the
 * content is loaded.
 */
#include "client/core/quests/ShowQuestLog.h"

#include "client/controller/CallbackAfterLoads.h"
#include "client/controller/StateController.h"
#include "client/controller/States.h"
#include "client/controller/WindowController.h"
#include "client/core/content/CMSSwitcher.h"
#include "client/core/quests/TodaysGoalTracking.h"
#include "client/core/quests/UserQuestsModel.h"
#include "client/core/results/PopupSequenceController.h"

namespace quill {

INJECTABLE(ShowQuestLog)

void ShowQuestLog::showIfHaveQuests() {
    if (!quests_->isWorthShowing()) return;
    showPopup();
    memory_->setSeen();
}

void ShowQuestLog::showPopup() {
    loads_->execute([this] {
        // Presents come first.
        if (popups_->waitToDisplay() && !states_->inGame()) {
            // Starts over from the top, so loads, popups and state are all checked anew.
            return restart(1, &ShowQuestLog::showPopup);
        }
        const std::string& state = states_->state();
        if (state == States::START_SCREEN || state == States::NEW_GAME_MULTIPLAYER) {
            immediateDisplay();
        }
    });
}

void ShowQuestLog::immediateDisplay(bool intentional) {
    if (states_->inGame() || !windows_->has(Windows::QUEST_LOG)) return;
    for (const char* open : {Windows::QUEST_LOG, Windows::DRAFT_MATCH, Windows::DRAFT_COMPLETE}) {
        // The log itself is among the three, so a second request doesn't open it again.
        if (windows_->isShown(open)) return;
    }
    content_->loadLatestOrFail(life_.guard([this](const std::string&) { open(); }), !intentional);
}

void ShowQuestLog::open() {
    windows_->showWindow(Windows::QUEST_LOG);
    memory_->setSeen();
}

}  // namespace quill

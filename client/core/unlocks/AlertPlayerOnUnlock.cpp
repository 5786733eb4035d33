#include "client/core/unlocks/AlertPlayerOnUnlock.h"

#include "base/ServerLoaded.h"
#include "client/controller/CallbackAfterLoads.h"
#include "client/controller/DialogPopupController.h"
#include "client/core/factions/UserFactionsModel.h"
#include "client/core/results/PopupSequenceController.h"
#include "client/core/unlocks/UnlocksStrategy.h"
#include "client/core/unlocks/UserLevelModel.h"
#include "client/framework/storage/ILocalStorage.h"

namespace quill {

INJECTABLE(AlertPlayerOnUnlock)

void AlertPlayerOnUnlock::postConstruct() {
    listen(FactionEvent::UPDATED, &AlertPlayerOnUnlock::checkTournament);
    listen(LEVEL_UPDATED, &AlertPlayerOnUnlock::checkTournament);
}

void AlertPlayerOnUnlock::checkTournament() {
    constexpr const char* REPO = "AlertUnlock";
    constexpr const char* TOURNAMENT = "tournament";
    if (toFlag(storage_->getData(REPO, TOURNAMENT)) || !unlocks_->isTournamentUnlocked()) return;
    storage_->setData(REPO, TOURNAMENT, true);
    loads_->executeBehindTitle(
        [this] { popups_->show(PostMatchPopup::UNLOCKED_MODE, [this] { tell(); }); });
}

void AlertPlayerOnUnlock::tell() {
    dialogs_->basicWithTitle(localeText("tournament.unlocked.title"),
                             localeText("tournament.unlocked.body"));
}

}  // namespace quill

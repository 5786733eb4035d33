#include "base/ServerLoaded.h"
#include "client/controller/BusDispatcher.h"
#include "client/controller/CallbackAfterLoads.h"
#include "client/controller/DialogPopupController.h"
#include "client/core/factions/UserFactionsModel.h"
#include "client/core/match/PopupSequenceController.h"
#include "client/core/ranks/UserLevelModel.h"
#include "client/core/unlocks/UnlocksStrategy.h"
#include "client/framework/storage/ILocalStorage.h"

namespace quill {

/// Tells once on this device, whoever plays, that tournaments have opened.
class AlertPlayerOnUnlock : public BusDispatcher {
public:
    void postConstruct();

private:
    void checkTournament();
    void tell();

    Inject<CallbackAfterLoads> loads_;
    Inject<DialogPopupController> dialogs_;
    Inject<PopupSequenceController> popups_;
    Inject<ILocalStorage> storage_;
    Inject<UnlocksStrategy> unlocks_;
};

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

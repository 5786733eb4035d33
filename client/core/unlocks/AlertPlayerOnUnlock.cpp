#include "client/core/unlocks/AlertPlayerOnUnlock.h"

#include "base/ServerLoaded.h"
#include "client/core/factions/FactionEvent.h"
#include "client/core/unlocks/UnlocksStrategy.h"
#include "client/framework/storage/ILocalStorage.h"
#include "platform/data/Json.h"

namespace quill {

INJECTABLE(AlertPlayerOnUnlock)

void AlertPlayerOnUnlock::postConstruct() {
    listen(FactionEvent::UPDATED, &AlertPlayerOnUnlock::checkTournament);
}

void AlertPlayerOnUnlock::checkTournament() {
    constexpr const char* REPO = "AlertUnlock";
    constexpr const char* TOURNAMENT = "tournament";
    if (toFlag(storage_->getData(REPO, TOURNAMENT)) || !unlocks_->isTournamentUnlocked()) return;
    storage_->setData(REPO, TOURNAMENT, true);
}

}  // namespace quill

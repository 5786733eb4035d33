#include "client/core/store/ShowNewEvent.h"

#include "client/controller/WindowController.h"
#include "client/core/account/User.h"
#include "client/core/crafting/SpecialEventModel.h"
#include "client/core/match/PopupSequenceController.h"
#include "client/core/servers/ServerClock.h"
#include "client/core/store/SeenOffers.h"
#include "client/core/store/StoreEventModel.h"
#include "client/core/store/StoreSystemEvent.h"
#include "client/core/tutorial/TutorialProgress.h"

namespace quill {

INJECTABLE(ShowNewEvent)

bool ShowNewEvent::execute(const std::string& version) {
    if (!isForThisPlayer()) return false;
    const double now = clock_->now();
    const bool isForStore = storeEvents_->hasNewEvent(version, now);
    const SpecialEvent* special = specialEvents_->getCurrentEvent(version, now);
    if (!isForStore && (!special || seen_->isPopupSeen(special->name))) return false;
    // Rewards come first.
    popups_->show(PostMatchPopup::NEW_EVENT, [this, isForStore] {
        windows_->showWindow(isForStore ? StoreWindows::STORE_EVENT : StoreWindows::SPECIAL_EVENT,
                             DataMap::with("useSound", true, "promotional", !isForStore));
    });
    return true;
}

bool ShowNewEvent::isForThisPlayer() const {
    constexpr double DAY = 86400;  // seconds
    return lessons_->isAllTutorialMatchComplete() && clock_->now() - user_->getTimeCreated() >= DAY;
}

}  // namespace quill

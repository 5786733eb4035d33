#include "client/core/store/ShowNewEvent.h"

#include "client/controller/WindowController.h"
#include "client/core/account/User.h"
#include "client/core/results/PopupSequenceController.h"
#include "client/core/servers/ServerClock.h"
#include "client/core/store/SeenOffers.h"
#include "client/core/store/SpecialEventModel.h"
#include "client/core/store/StoreEventModel.h"
#include "client/core/store/StoreSystemEvent.h"
#include "client/core/tutorial/TutorialProgress.h"

namespace quill {

INJECTABLE(ShowNewEvent)

bool ShowNewEvent::execute(const std::string& version) {
    if (!isForThisPlayer()) return false;
    const double now = clock_->now();
    const StoreEvent* storeEvent = storeEvents_->getCurrentEvent(version, now);
    if (storeEvent && !seenStoreEvents_->isPopupSeen(storeEvent->name)) {
        open(StoreWindows::STORE_EVENT, false);
        return true;
    }
    const SpecialEvent* specialEvent = specialEvents_->getCurrentEvent(version, now);
    if (!specialEvent || seenSpecialEvents_->isPopupSeen(specialEvent->name)) return false;
    open(StoreWindows::SPECIAL_EVENT, true);
    return true;
}

bool ShowNewEvent::isForThisPlayer() const {
    constexpr double DAY = 86400;  // seconds
    return lessons_->isAllTutorialMatchComplete() && clock_->now() - user_->getTimeCreated() >= DAY;
}

void ShowNewEvent::open(const char* window, bool isPromotional) {
    const auto data = std::make_shared<DataMap>();
    data->set("useSound", true).set("promotional", isPromotional);
    // Rewards come first.
    popups_->show(PostMatchPopup::NEW_EVENT,
                  [this, window, data] { windows_->showWindow(window, data); });
}

}  // namespace quill

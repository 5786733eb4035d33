/*
 * Reads the store events of a content version and finds the one that is on at a given time, and
 * whether the player has yet to see its popup.
 */
#include "client/core/store/StoreEventModel.h"

#include "base/Dates.h"
#include "client/core/store/SeenOffers.h"

namespace quill {

INJECTABLE(StoreEventModel)

void StoreEvent::load(const json::object& row) {
    ServerLoaded::load(row);
    startsTime_ = readContentDate(starts);
    endsTime_ = readContentDate(ends);
    // Written this way round, the test also catches NaN besides zero and negative scales.
    if (!(character_scale > 0)) character_scale = 1;
}

bool StoreEventModel::hasNewEvent(std::string_view version, double now) {
    const StoreEvent* event = getCurrentEvent(version, now);
    return event && !seen_->isPopupSeen(event->name);
}

const StoreEvent* StoreEventModel::getCurrentEvent(std::string_view version, double now) {
    for (const StoreEvent& event : table(version).rows) {
        // Both ends are exclusive: an event from 100 to 200 is on at 101 but not at 100 or 200.
        // Where events overlap, the first row wins.
        if (event.isOn(now)) return &event;
    }
    return nullptr;
}

}  // namespace quill

#include "client/core/store/StoreEventModel.h"

#include "base/Dates.h"

namespace quill {

INJECTABLE(StoreEventModel)

void StoreEvent::fields(Fields& field) {
    field("name", name);
    field("type", type);
    field("character_display", character_display);
    field("card", card);
    field("starts", starts);
    field("ends", ends);
    field("character_scale", character_scale);
}

void StoreEvent::load(const json::object& row) {
    ServerLoaded::load(row);
    startsTime_ = readContentDate(starts);
    endsTime_ = readContentDate(ends);
    if (!(character_scale > 0)) character_scale = 1;
}

const StoreEvent* StoreEventModel::getCurrentEvent(std::string_view version, double now) {
    for (const StoreEvent& event : table(version).rows) {
        if (event.isOn(now)) return &event;
    }
    return nullptr;
}

}  // namespace quill

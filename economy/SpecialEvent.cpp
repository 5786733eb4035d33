#include "economy/SpecialEvent.h"

#include "base/Dates.h"

namespace quill {

void SpecialEvent::fields(Fields& field) {
    field("name", name);
    field("type", type);
    field("starts", starts);
    field("ends", ends);
    field("storeHeader", storeHeader);
    field("cardSet", cardSet);
    field("mascot", mascot);
    field("popup", popup);
    field("testMode", testMode);
    field("mascotScale", mascotScale);
    field("craftMulti_common", craftMulti_common);
    field("craftMulti_rare", craftMulti_rare);
    field("craftMulti_fabled", craftMulti_fabled);
    field("craftMulti_legendary", craftMulti_legendary);
    field("purchaseItem", purchaseItem);
    field("cardQuantityDisplay", cardQuantityDisplay);
}

void SpecialEvent::load(const json::object& row) {
    ServerLoaded::load(row);
    startsTime_ = readContentDate(starts);
    endsTime_ = readContentDate(ends);
}

double SpecialEvent::craftMultiplier(std::string_view category) const {
    if (category == "common") return craftMulti_common;
    if (category == "rare") return craftMulti_rare;
    if (category == "fabled") return craftMulti_fabled;
    if (category == "legendary") return craftMulti_legendary;
    return 1;
}

}  // namespace quill

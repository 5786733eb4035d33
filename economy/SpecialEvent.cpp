/*
 * Turns an event's written dates into seconds once, at loading, and picks its multiplier by
 * category.
 */
#include "economy/SpecialEvent.h"

#include "base/Dates.h"

namespace quill {

void SpecialEvent::load(const json::object& row) {
    // Must come first: it fills the texts read below.
    ServerLoaded::load(row);
    startsTime_ = readContentDate(starts);
    endsTime_ = readContentDate(ends);
}

double SpecialEvent::craftMultiplier(std::string_view category) const {
    if (category == "common") return craftMulti_common;
    if (category == "rare") return craftMulti_rare;
    if (category == "fabled") return craftMulti_fabled;
    if (category == "legendary") return craftMulti_legendary;
    // Other categories keep their price.
    return 1;
}

}  // namespace quill

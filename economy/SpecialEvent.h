#pragma once

#include "base/Listed.h"

namespace quill {

/// Some days about a set of cards, which cost less to write: one row of the content table
/// "SpecialEvent".
class SpecialEvent : public Listed<SpecialEvent> {
public:
    void load(const json::object& row) override;

    /// Whether it is its time. An event in `testMode` is for builds that nobody plays.
    bool isOn(double now) const { return startsTime_ < now && now < endsTime_; }
    // Seconds since 1970.
    std::uint32_t getStartsTime() const { return startsTime_; }
    std::uint32_t getEndsTime() const { return endsTime_; }
    /// By which it changes what a card of its set costs to write.
    double craftMultiplier(std::string_view category) const;

    std::string name;
    std::string type;
    std::string starts;
    std::string ends;
    bool storeHeader = false;
    std::string cardSet;
    std::string mascot;
    std::string popup;
    bool testMode = false;
    double mascotScale = 1;
    double craftMulti_common = 1;
    double craftMulti_rare = 1;
    double craftMulti_fabled = 1;
    double craftMulti_legendary = 1;
    std::string purchaseItem;
    std::int32_t cardQuantityDisplay = 0;

private:
    std::uint32_t startsTime_ = 0;
    std::uint32_t endsTime_ = 0;
};
BOOST_DESCRIBE_STRUCT(SpecialEvent, (),
                      (name, type, starts, ends, storeHeader, cardSet, mascot, popup, testMode,
                       mascotScale, craftMulti_common, craftMulti_rare, craftMulti_fabled,
                       craftMulti_legendary, purchaseItem, cardQuantityDisplay))

}  // namespace quill

#pragma once

#include "base/Listed.h"
#include "rules/state/content/CMSTableModel.h"

namespace quill {

class StoreEventPopupTracking;

/// Some days about one card or castle: one row of the content table "StoreEvent".
class StoreEvent : public Listed<StoreEvent> {
public:
    void load(const json::object& row) override;

    bool isCastle() const { return type == "castle"; }
    bool isOn(double now) const { return startsTime_ < now && now < endsTime_; }
    std::uint32_t getEndsTime() const { return endsTime_; }  // seconds since 1970

    std::string name;
    std::string type;
    std::string character_display;  // a castle, or the look of a unit; empty: nobody comes
    std::string card;
    std::string starts;
    std::string ends;
    double character_scale = 1;

private:
    std::uint32_t startsTime_ = 0;
    std::uint32_t endsTime_ = 0;
};
BOOST_DESCRIBE_STRUCT(StoreEvent, (),
                      (name, type, character_display, card, starts, ends, character_scale))

/// The store events of every content version.
class StoreEventModel : public CMSTableModel<StoreEvent, "StoreEvent"> {
public:
    /// Whether there is one of which the player wasn't told yet.
    bool hasNewEvent(std::string_view version, double now);
    /// The one that is on at that time, in seconds since 1970; null without any.
    const StoreEvent* getCurrentEvent(std::string_view version, double now);

private:
    Inject<StoreEventPopupTracking> seen_;
};

}  // namespace quill

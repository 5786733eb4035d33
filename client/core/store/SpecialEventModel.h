#pragma once

#include <string>
#include <vector>

#include "economy/SpecialEvent.h"
#include "rules/state/content/CMSTableModel.h"

namespace quill {

class CardModel;
class Config;
class SpecialEventPopupTracking;

/// The special events of every content version.
class SpecialEventModel : public CMSTableModel<SpecialEvent, "SpecialEvent"> {
public:
    /// Whether there is one of which the player wasn't told yet.
    bool hasNewEvent(std::string_view version, double now);
    /// The one that is on at that time, in seconds since 1970; null without any.
    const SpecialEvent* getCurrentEvent(std::string_view version, double now);
    /// The cards that it is about.
    std::vector<std::string> getCards(std::string_view version, double now);

private:
    Inject<CardModel> cards_;
    Inject<Config> config_;
    Inject<SpecialEventPopupTracking> seen_;
};

}  // namespace quill

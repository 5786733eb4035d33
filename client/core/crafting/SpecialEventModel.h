#pragma once

#include <string>
#include <vector>

#include "economy/SpecialEvent.h"
#include "rules/state/content/CMSTableModel.h"

namespace quill {

class CardModel;
class Config;

/// The special events of every content version.
class SpecialEventModel : public CMSTableModel<SpecialEvent, "SpecialEvent"> {
public:
    /// The one that is on at that time, in seconds since 1970; null without any.
    const SpecialEvent* getCurrentEvent(std::string_view version, double now);
    /// The cards that it is about.
    std::vector<std::string> getCards(std::string_view version, double now);

private:
    Inject<CardModel> cards_;
    Inject<Config> config_;
};

}  // namespace quill

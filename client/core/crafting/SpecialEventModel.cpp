#include "client/core/crafting/SpecialEventModel.h"

#include "client/core/cards/CardModel.h"
#include "client/framework/config/Config.h"

namespace quill {

INJECTABLE(SpecialEventModel)

const SpecialEvent* SpecialEventModel::getCurrentEvent(std::string_view version, double now) {
    for (const SpecialEvent& event : table(version).rows) {
        if (event.testMode && config_->devMode) return &event;
        if (event.isOn(now) && (!event.testMode || config_->beta)) return &event;
    }
    return nullptr;
}

std::vector<std::string> SpecialEventModel::getCards(std::string_view version, double now) {
    std::vector<std::string> names;
    const SpecialEvent* event = getCurrentEvent(version, now);
    if (!event || event->cardSet.empty()) return names;
    for (const std::string& name : cards_->allBaseCardsByName(version)) {
        if (cards_->get(name, version)->set == event->cardSet) names.push_back(name);
    }
    return names;
}

}  // namespace quill

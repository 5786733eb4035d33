#include "rules/state/cards/CardImageLocationRepository.h"

#include "base/ClassInfo.h"
#include "base/PackagedTable.h"
#include "rules/state/cards/Spell.h"

namespace quill {

INJECTABLE(CardImageLocationRepository)

void CardImageLocationRepository::loadXml(const platform::XmlElement& table) {
    forEachRow(table, "Card", [this](const PackagedRow& row) {
        locations_[row.text("name")] = {row.text("location"), row.whole("x"), row.whole("y"),
                                        row.scale()};
    });
}

std::string CardImageLocationRepository::getBySpell(const Spell& card) const {
    return card.graphicOverride.empty() ? getGraphicByName(card.name) : card.graphicOverride;
}

std::string CardImageLocationRepository::getGraphicByName(std::string_view card) const {
    const std::string& location = find(card).location;
    return location.empty() ? std::string(card) : location;
}

const CardImageLocationRepository::Location& CardImageLocationRepository::find(
    std::string_view card) const {
    static const Location NONE;
    const auto found = locations_.find(card);
    return found == locations_.end() ? NONE : found->second;
}

}  // namespace quill

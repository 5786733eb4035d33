#include "client/core/cards/CardTypeStrategy.h"

#include "client/core/content/LocalizedCMSText.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/pieces/BuildingModel.h"
#include "rules/state/pieces/UnitModel.h"

namespace quill {

INJECTABLE(CardTypeStrategy)

std::string CardTypeStrategy::get(const Spell& card, std::string_view version) const {
    const std::string& kind = card.spell_type;
    if (kind == "hero" || kind == "building_hero" || kind == "unit_hero") {
        return texts_->getAndParse("cardType." + kind, version);
    }
    const Unit* unit = units_->get(card.unitOrBuildingDisplay, version);
    if (!unit || unit->getCreatureTypeList().empty()) {
        const bool isBuilding = buildings_->get(card.unitOrBuildingDisplay, version) != nullptr;
        return isBuilding ? texts_->getAndParse("unit.creatureType.building", version) : "";
    }
    std::string line;
    for (const std::string& type : unit->getCreatureTypeList()) {
        const std::string text = texts_->getAndParse("unit.creatureType." + type, version);
        if (!text.empty()) line += (line.empty() ? "" : " ") + text;
    }
    return line;
}

}  // namespace quill

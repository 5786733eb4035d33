#include "rules/play/effects/UnitFactory.h"

#include <stdexcept>

#include "rules/play/effects/AttributeProvider.h"
#include "rules/state/cards/GetCardInfo.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/pieces/UnitInstance.h"
#include "rules/state/pieces/UnitModel.h"

namespace quill {

INJECTABLE(UnitFactory)

std::shared_ptr<UnitInstance> UnitFactory::create(std::string_view unitName,
                                                  std::string_view cardName,
                                                  const std::string& owner, std::int32_t x,
                                                  std::int32_t y, const Match& match,
                                                  const MatchData& state, std::string id) const {
    const Unit* definition = units_->get(unitName, match.version);
    if (!definition) throw std::runtime_error("no unit " + std::string(unitName));
    auto unit = std::make_shared<UnitInstance>();
    unit->setId(std::move(id));
    unit->setName(definition->name);
    unit->setOwner(owner);
    unit->resetPosition(x, y);
    unit->setFacing(owner == state.side1 ? 1 : -1);
    unit->isFoil = GetCardInfo::isShinyFromName(cardName);
    unit->setHealth(attributes_->maxHealth(unit));
    unit->armor = attributes_->maxArmor(unit);
    return unit;
}

std::string UnitFactory::getNextId(MatchData& state) {
    incrementSummonId(state);
    return std::to_string(state.summonId);
}

void UnitFactory::incrementSummonId(MatchData& state) { ++state.summonId; }

}  // namespace quill

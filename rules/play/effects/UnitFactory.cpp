/*
 * Builds units and buildings from their definitions through one shared helper, then gives them an
 * id. Units and buildings draw on the same counter in the match data, so the ids it hands out
 * don't collide between them. A unit also gets a facing, and its health and armor are replaced by
 * the maximums that AttributeProvider finds once owner, tile and id are set.
 */
#include "rules/play/effects/UnitFactory.h"

#include <stdexcept>

#include "rules/play/effects/AttributeProvider.h"
#include "rules/state/cards/GetCardInfo.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/Building.h"
#include "rules/state/pieces/BuildingInstance.h"
#include "rules/state/pieces/Unit.h"
#include "rules/state/pieces/UnitInstance.h"

namespace quill {

INJECTABLE(BuildingFactory)
INJECTABLE(UnitFactory)

namespace {

template <class Definition, class Instance>
std::shared_ptr<Instance> makePiece(const MatchContent& content, std::string_view name,
                                    std::string_view card, const std::string& owner, Tile tile) {
    // The cast gives null for an unknown name and also for a definition of the other type, so
    // asking for a unit by a building's name throws too.
    const auto* definition = dynamic_cast<const Definition*>(content.definition(name));
    if (!definition) throw std::runtime_error("no piece " + std::string(name));
    auto piece = std::make_shared<Instance>();
    piece->setName(definition->name);
    piece->setOwner(owner);
    piece->resetPosition(tile.x, tile.y);
    piece->isFoil = GetCardInfo::isShinyFromName(card);
    // These are the plain values of the definition; a building keeps them.
    piece->setHealth(definition->health);
    piece->armor = definition->armorV2;
    return piece;
}

}  // namespace

std::shared_ptr<UnitInstance> UnitFactory::create(std::string_view unitName,
                                                  std::string_view cardName,
                                                  const std::string& owner, Tile tile,
                                                  std::string id) const {
    auto unit = makePiece<Unit, UnitInstance>(*content_, unitName, cardName, owner, tile);
    // The piece is made before this, so a failed lookup uses up no id. A given id leaves the
    // counter alone, and the caller has to count it with incrementSummonId.
    unit->setId(id.empty() ? getNextId(*match_->matchData()) : std::move(id));
    unit->setFacing(owner == match_->matchData()->side1 ? 1 : -1);
    // What others give it counts from the beginning.
    unit->setHealth(attributes_->maxHealth(unit));
    unit->armor = attributes_->maxArmor(unit);
    return unit;
}

// Counts first, then reads: a counter at 7 gives "8" and stays at 8.
std::string UnitFactory::getNextId(MatchData& state) {
    incrementSummonId(state);
    return std::to_string(state.summonId);
}

void UnitFactory::incrementSummonId(MatchData& state) { ++state.summonId; }

std::shared_ptr<BuildingInstance> BuildingFactory::make(std::string_view buildingName,
                                                        std::string_view cardName,
                                                        const std::string& owner, Tile tile,
                                                        std::string id) const {
    auto building =
        makePiece<Building, BuildingInstance>(*content_, buildingName, cardName, owner, tile);
    building->setId(id.empty() ? getNextId(*match_->matchData()) : std::move(id));
    return building;
}

}  // namespace quill

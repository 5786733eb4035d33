/*
 * Builds a BuildingInstance from the definition that fits the match's version, filling in its id,
 * health, armor, owner and tile. The caller has to add the result to the match; only the drawing
 * of an id touches the state.
 */
#include "rules/play/effects/BuildingFactory.h"

#include <stdexcept>

#include "rules/play/effects/UnitFactory.h"
#include "rules/state/cards/GetCardInfo.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/pieces/BuildingInstance.h"
#include "rules/state/pieces/BuildingModel.h"

namespace quill {

INJECTABLE(BuildingFactory)

std::shared_ptr<BuildingInstance> BuildingFactory::make(std::string_view buildingName,
                                                        std::string_view cardName,
                                                        const std::string& owner, Tile tile,
                                                        const Match& match, MatchData& state,
                                                        std::string id) const {
    const Building* definition = buildings_->get(buildingName, match.version);
    if (!definition) throw std::runtime_error("no building " + std::string(buildingName));
    auto building = std::make_shared<BuildingInstance>();
    // A given id is used as it is, with no check that it is free.
    building->setId(id.empty() ? getNextId(state) : std::move(id));
    building->setHealth(definition->health);
    building->setName(definition->name);
    building->setOwner(owner);
    building->resetPosition(tile.x, tile.y);
    building->armor = definition->armorV2;
    // Whether it is foil depends on the card that was played, not on the building.
    building->isFoil = GetCardInfo::isShinyFromName(cardName);
    return building;
}

// Units and buildings draw their ids from the same source.
std::string BuildingFactory::getNextId(MatchData& state) { return UnitFactory::getNextId(state); }

}  // namespace quill

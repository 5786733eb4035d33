/*
 * Makes a building instance from its definition in the match's content version. The result is only
 * returned; make doesn't put it among the pieces of `state`.
 */
#include "core/game/gameplay/map_objects/BuildingFactory.h"

#include <stdexcept>

#include "core/game/cards/GetCardInfo.h"
#include "core/game/gameplay/map_objects/BuildingInstance.h"
#include "core/game/gameplay/map_objects/BuildingModel.h"
#include "core/game/gameplay/map_objects/UnitFactory.h"
#include "core/game/match/Match.h"
#include "core/game/match/MatchData.h"

namespace client {

INJECTABLE(BuildingFactory)

std::shared_ptr<BuildingInstance> BuildingFactory::make(std::string_view buildingName,
                                                        std::string_view cardName,
                                                        const std::string& owner, Tile tile,
                                                        const Match& match, MatchData& state,
                                                        std::string id) const {
    const Building* definition = buildings_->get(buildingName, match.version);
    // Comes before an id is asked for, so a failed call takes none.
    if (!definition) throw std::runtime_error("no building " + std::string(buildingName));
    auto building = std::make_shared<BuildingInstance>();
    // A given id is used as it is; an empty one asks for the next.
    building->setId(id.empty() ? getNextId(state) : std::move(id));
    building->setHealth(definition->health);
    building->setName(definition->name);
    building->setOwner(owner);
    building->resetPosition(tile.x, tile.y);
    // Not the definition's `armor`, which Building::load sets to 0.
    building->armor = definition->armorV2;
    // Foil depends on the card that was played, not on the building.
    building->isFoil = GetCardInfo::isShinyFromName(cardName);
    return building;
}

// Units and buildings take their ids from the same source.
std::string BuildingFactory::getNextId(MatchData& state) { return UnitFactory::getNextId(state); }

}  // namespace client

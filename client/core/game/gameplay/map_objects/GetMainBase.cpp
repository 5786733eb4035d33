#include "core/game/gameplay/map_objects/GetMainBase.h"

#include <algorithm>
#include <ranges>

#include "core/game/gameplay/map_objects/CombatObjectModel.h"
#include "core/game/gameplay/map_objects/ICombatObject.h"
#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(GetMainBase)

Piece GetMainBase::findByOwner(std::string_view playerId) const {
    for (const Pieces* pieces : {&match_->boardBuildings(), &match_->boardUnits()}) {
        for (const Piece& piece : std::views::reverse(*pieces)) {
            if (piece->owner() != playerId) continue;
            const ICombatObject* definition = definitions_->getFromInstance(piece);
            if (definition && definition->main_base) return piece;
        }
    }
    return nullptr;
}

}  // namespace client

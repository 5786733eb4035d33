/*
 * Finds the castles, which are the board objects whose definition has main_base set. The list is
 * kept in castles_ under the board's change count, with findAll to fill it.
 */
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
    const auto isTheirs = [&](const Piece& castle) { return castle->owner() == playerId; };
    // Searched from the end: of several castles of one player, the last on the board's list is
    // returned.
    const auto reversed = std::views::reverse(all());
    const auto found = std::ranges::find_if(reversed, isTheirs);
    return found == reversed.end() ? nullptr : *found;
}

// Refers to the kept list, so copy it to hold it across board changes.
const Pieces& GetMainBase::all() const {
    return castles_.get(match_->boardChanges(), [this] { return findAll(); });
}

Pieces GetMainBase::findAll() const {
    Pieces castles;
    for (const Piece& piece : match_->boardObjects()) {
        const ICombatObject* definition = definitions_->getFromInstance(piece);
        if (definition && definition->main_base) castles.push_back(piece);
    }
    return castles;
}

}  // namespace client

/*
 * Collects the castles on the board and finds a player's among them. The list is kept in castles_
 * together with the state of the board it was made for, so that frequent questions need no new
 * search.
 */
#include "rules/state/match/GetMainBase.h"

#include <algorithm>
#include <ranges>

#include "rules/state/match/CombatObjectModel.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObject.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(GetMainBase)

Piece GetMainBase::findByOwner(std::string_view playerId) const {
    const auto isTheirs = [&](const Piece& castle) { return castle->owner() == playerId; };
    const auto reversed = std::views::reverse(all());
    // Searching backwards finds the last one: with castles of players A, B and A, the third is
    // A's.
    const auto found = std::ranges::find_if(reversed, isTheirs);
    return found == reversed.end() ? nullptr : *found;
}

const Pieces& GetMainBase::all() const {
    return castles_.get(match_->boardChanges(), [this] { return findAll(); });
}

Pieces GetMainBase::findAll() const {
    Pieces castles;
    for (const Piece& piece : match_->boardObjects()) {
        const ICombatObject* definition = definitions_->getFromInstance(piece);
        // Pieces without a definition are passed over.
        if (definition && definition->main_base) castles.push_back(piece);
    }
    return castles;
}

}  // namespace quill

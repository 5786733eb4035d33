#pragma once

#include <string_view>

#include "base/Inject.h"
#include "rules/state/pieces/BoardAnswer.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class CombatObjectModel;
class MatchModel;

/// Finds the castle of a player.
class GetMainBase {
public:
    /// The last one on the board, dead or alive; null without one.
    Piece findByOwner(std::string_view playerId) const;
    /// The castles of all players, in the order of the board.
    const Pieces& all() const;

private:
    Pieces findAll() const;

    Inject<CombatObjectModel> definitions_;
    Inject<MatchModel> match_;
    BoardAnswer<Pieces> castles_;
};

}  // namespace quill

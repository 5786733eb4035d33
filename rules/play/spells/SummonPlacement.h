#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Chain.h"
#include "base/Inject.h"
#include "rules/play/triggers/EffectsManager.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class ChangeCombatObjects;
class FigureMotion;
class MatchContent;
class MatchModel;
class PendingSpaceOccupied;

/// Puts new units and buildings on the board.
class SummonPlacement {
public:
    /// The next of the ids that the casting client has chosen, or a new one. Both clients count
    /// alike.
    std::string takeId(std::optional<std::vector<std::string>>& ids, std::size_t& next) const;
    /// Holds the piece's tile until it is there, and tires it.
    void prepare(const Piece& piece);
    /// Returns what the arrival changes for everybody, to be applied when it has been seen.
    Chain<EffectsManager::VitalsByPiece> put(Piece piece, bool fadesIn);

private:
    Inject<ChangeCombatObjects> board_;
    Inject<EffectsManager> effects_;
    Inject<FigureMotion> figures_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<PendingSpaceOccupied> pending_;
};

}  // namespace quill

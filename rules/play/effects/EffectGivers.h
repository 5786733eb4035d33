#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/Inject.h"
#include "rules/state/pieces/BoardAnswer.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class Effect;
class ICombatObject;
class MatchContent;
class MatchModel;

/// Lists the living pieces whose definitions have effects for other pieces or for their owners,
/// since these few are asked for all the time.
class EffectGivers {
public:
    struct Giver {
        Piece piece;
        const ICombatObject* definition;
        std::vector<const Effect*> forOwner;
    };
    /// In the order of the board.
    using Givers = std::vector<Giver>;

    const Givers& units() const;
    const Givers& buildings() const;

private:
    Givers find(const Pieces& pieces) const;

    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    BoardAnswer<Givers> units_, buildings_;
};

}  // namespace quill

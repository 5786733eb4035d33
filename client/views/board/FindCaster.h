#pragma once

#include <string>

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class EffectGivers;
class EffectsProvider;
class MatchModel;
class SpellAction;

/// Who on the board has just cast a card of their own accord.
class FindCaster {
public:
    /// Null for a card that a player has played, and for what castles and graves do.
    Piece execute(const SpellAction& action) const;

private:
    bool casts(const Piece& piece, const std::string& card) const;

    Inject<EffectGivers> givers_;
    Inject<EffectsProvider> effects_;
    Inject<MatchModel> match_;
};

}  // namespace quill

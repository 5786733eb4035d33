#pragma once

#include <string>
#include <vector>

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class CurrentPlayer;
class EffectReach;
class MatchContent;
class MatchModel;
class ReplayStrategy;

/// Whose hidden pieces are shown to their opponent for a moment; mostly nobody's.
struct StealthHint {
    std::string owner;
};

/// Whether a piece is hidden from the player here.
class StealthDisplayStrategy {
public:
    bool isHiddenUnit(const Piece& piece) const;
    /// Whether the player here wouldn't see it if it had stealth.
    bool isHideUnitWhenStealth(const Piece& piece) const;
    /// Whether an effect hides the piece, from whomever.
    bool isStealthInstance(const Piece& piece) const;

private:
    bool isStealth(std::string_view effectName) const;

    Inject<CurrentPlayer> player_;
    Inject<EffectReach> reach_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<ReplayStrategy> replay_;
    Inject<StealthHint> hint_;
};

}  // namespace quill

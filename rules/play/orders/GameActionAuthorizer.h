#pragma once

#include <string_view>

#include "base/Inject.h"
#include "rules/state/cards/PlayerSpell.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class ActionQueue;
class AllowSpellStrategy;
class CombatActionStrategy;
class CurrentPlayer;
class PlayerFreedom;
class SpellTargetStrategy;
class StrikeRules;
class UnitMovingTracker;

/// What the player here may do now, for everything that takes their input. `ignoreAnimation` counts
/// a piece as free that is still moving or attacking.
class GameActionAuthorizer {
public:
    /// Whether they may do anything at all.
    bool actionAllowed() const;
    /// Whether they have the turn and may still do something with it.
    bool mayOrder() const;
    bool canControlInstance(const Piece& piece, bool ignoreAnimation = false) const;
    bool canMove(const Piece& piece) const;
    bool selectable(const Piece& piece, bool ignoreAnimation = false) const;
    /// Whether the piece may attack or heal, whomever that hits.
    bool canUseAction(const Piece& piece, bool ignoreAnimation = false) const;
    bool canBeActionTarget(const Piece& actor, const Piece& target) const;

    bool canSelectSpell() const;
    /// Whether the card can be played somewhere.
    bool canUseSpell(const HandCard& card) const;
    bool canUseSpellOnTarget(std::string_view cardName, const HandCard& card,
                             const Piece& target) const;

private:
    bool isMoveInProgress(const Piece& piece) const;
    bool isAttackInProgress(const Piece& piece) const;

    Inject<ActionQueue> queue_;
    Inject<AllowSpellStrategy> allow_;
    Inject<CombatActionStrategy> actions_;
    Inject<CurrentPlayer> player_;
    Inject<PlayerFreedom> freedom_;
    Inject<SpellTargetStrategy> cardTargets_;
    Inject<StrikeRules> strikes_;
    Inject<UnitMovingTracker> moving_;
};

}  // namespace quill

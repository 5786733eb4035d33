#pragma once

#include <optional>

#include "base/BusListener.h"
#include "rules/state/actions/IAction.h"
#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class CurrentPlayer;
class MatchModel;

/// What the lesson under way lets the player do. All that is set must be met; nothing is at the
/// start of a match.
class NuxRestrict : public BusListener {
public:
    /// Cards in the hand may be locked or free now.
    static constexpr Event<> UPDATE{"NuxRestrict.UPDATE"};

    void postConstruct();
    bool forbids(const Action& action) const;

    bool preventAllActions() const { return preventAllActions_; }
    void setPreventAllActions(bool prevent);
    /// Only cards played onto pieces.
    bool forceSpellAttack() const { return forceSpellAttack_; }
    void setForceSpellAttack(bool force);

    std::optional<Tile> forceSpawnPoint;  // only a card played there
    std::optional<Tile> forceMove;        // only a move there
    Piece forceAttackTarget;              // only an attack on it, or a move next to it
    bool forceAttackAny = false;          // the same for any enemy
    bool mustWaitToEndTurn = false;       // for the button; the rules don't mind
    // For touches on the board, before there is an action.
    std::optional<Tile> pathRequired;
    Piece forceTapInstance;

private:
    void clear();
    bool approaches(Tile tile, const Piece& target) const;
    bool isAttackOrApproach(const Action& action) const;
    bool isAttackOrApproachOf(const Piece& target, const Action& action) const;
    bool isAimedAtPiece(const Action& action) const;

    Inject<CurrentPlayer> player_;
    Inject<MatchModel> match_;
    bool preventAllActions_ = false;
    bool forceSpellAttack_ = false;
};

}  // namespace quill

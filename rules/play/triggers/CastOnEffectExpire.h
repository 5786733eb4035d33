#pragma once

#include "base/BusListener.h"
#include "base/Chain.h"
#include "base/Inject.h"
#include "rules/play/triggers/EventSpellsActivateGroup.h"
#include "rules/state/actions/ActionEnd.h"
#include "rules/state/actions/IAction.h"

namespace quill {

class ActivateEventSpells;
class CastOnExpireAction;
class MatchContent;
class MatchModel;

/// Casts what effects and pieces do when a turn begins.
class CastOnEffectExpire : public BusListener {
public:
    /// The turn's third step.
    Chain<ActionEnd> execute(std::shared_ptr<CastOnExpireAction> action);
    // For the current player: filled before the effects count down, and cast after it.
    CastGroup getPostDecrementCast();
    CastGroup getAwakenCast();
    /// What buildings do for each piece that awakens. `action` may be none: then the current player
    /// casts.
    CastGroup getCastOnAwaken(const CastGroup& awakening, const Action& action);
    Chain<> castSpellsGroup(CastGroup group);

private:
    /// Buildings come first here, unlike anywhere else.
    Pieces livingPieces() const;
    // Cards that the piece casts at itself, by its effects of the kind or its specials of the name.
    static void addEffects(EventSpellsActivateGroup& group, std::string_view caster,
                           const Piece& piece, std::string_view kind);
    void addSpecials(EventSpellsActivateGroup& group, const Piece& piece,
                     std::string_view special) const;
    /// What ends with this turn.
    static void addExpiring(EventSpellsActivateGroup& group, std::string_view caster,
                            const Piece& piece);
    void addStanding(EventSpellsActivateGroup& group, const Piece& piece) const;
    bool isStandingCastAllowed(const Piece& piece, std::string_view player) const;
    void countTurn();

    Inject<ActivateEventSpells> casts_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
};

}  // namespace quill

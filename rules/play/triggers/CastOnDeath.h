#pragma once

#include "base/Chain.h"
#include "base/Inject.h"
#include "rules/state/actions/DamageGroup.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class ActivateEventSpells;
class EffectsProvider;
class ExecuteSpellsFromList;
class MatchContent;
class MatchModel;
class ModifySpellModel;
class SpringTrap;

/// Casts the last cards of the dead, and what their deaths set off.
class CastOnDeath {
public:
    struct Options {
        bool suppressLastWill = false;
        Piece slayedByInstance;
    };
    /// For those whom the damage has killed.
    Chain<> execute(DamageGroupPtr damage, Options options);
    Chain<> onTargetsDead(Pieces dead, Options options);
    /// What all pieces do when somebody leaves a last will.
    Chain<> externalActivateLastWillProcs();

private:
    Pieces killedBy(const DamageGroup& damage) const;
    /// While an attack resolves, each piece dies only once.
    bool isHandled(const Piece& dead);
    Chain<> handle(Piece dead, Options options);
    Chain<> castVictoryRush(Piece slayer);
    Chain<> castLastCards(Piece dead, bool withLastWill);
    Chain<> springTrap(Piece dead);

    Inject<ActivateEventSpells> casts_;
    Inject<EffectsProvider> effects_;
    Inject<ExecuteSpellsFromList> lists_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<ModifySpellModel> counts_;
    Inject<SpringTrap> traps_;
};

}  // namespace quill

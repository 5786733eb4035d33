/*
 * Hands the targets of a card to a new owner. All owners change between beginMaxHpSync and
 * endMaxHpSync, so the changes in maximum health are gathered for the whole group. Figures are
 * remade next, and only then are those changes applied.
 */
#include "core/game/gameplay/spells/handlers/MindControlSpell.h"

#include "core/game/cards/SpellComponent.h"
#include "core/game/gameplay/combat/special/AttackSyncWhenBuildingDestroyed.h"
#include "core/game/gameplay/effects/EffectsManager.h"
#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"
#include "core/game/gameplay/show/FigureMotion.h"
#include "core/game/match/Match.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(MindControlSpell)

Chain<> MindControlSpell::doAction(Cast action, const SpellComponent& component) {
    const Pieces targets = getAreaTargetsFromComp(*action, component).targets;
    if (targets.empty()) co_return;
    co_await animateEach(action, component, targets);
    const auto before = manager_->beginMaxHpSync();
    const bool isSwitch = component.command == "switch";
    for (const Piece& piece : targets) {
        // A switch gives each piece to the opponent of its present owner, so one card can move
        // pieces both ways; otherwise the caster gets them.
        mindControl(piece,
                    isSwitch ? match_->current()->getOpponent(piece->owner()) : action->owner,
                    isSwitch || component.command == "permanent");
    }
    const auto changes = manager_->endMaxHpSync(before);
    auras_->constrainWithout(targets);
    co_await remakeFigures(targets);
    co_await manager_->applyMaxHpSync(action, changes);
}

void MindControlSpell::mindControl(const Piece& piece, const std::string& newOwner,
                                   bool isForGood) const {
    // Set only once: a piece taken from A by B and then by C still goes back to A.
    if (piece->originalOwner.empty()) piece->originalOwner = piece->owner();
    // A change for good also clears the return left by an earlier passing one.
    piece->revertOwner = isForGood ? "" : piece->originalOwner;
    piece->setOwner(newOwner);
}

Chain<> MindControlSpell::remakeFigures(Pieces pieces) {
    Together all;
    // Figures are remade side by side, each with its own add(), and the chain goes on when all are
    // over.
    for (const Piece& piece : pieces) figures_->remakeForNewOwner(piece, all.add());
    co_await all.over();
}

}  // namespace client

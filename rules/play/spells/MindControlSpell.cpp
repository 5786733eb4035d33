/*
 * Hands pieces over to another owner and then brings their figures and maximum health into line.
 * The owners change after the animation, between the two calls that compare maximum health, and
 * the resulting changes are played last, once the figures have been remade.
 */
#include <string>

#include "base/Injector.h"
#include "rules/play/show/FigureMotion.h"
#include "rules/play/specials/AttackSyncWhenBuildingDestroyed.h"
#include "rules/play/spells/BaseSpellHandler.h"
#include "rules/play/triggers/EffectsManager.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

/// Gives pieces to another player, for good or until the next turn begins.
class MindControlSpell : public BaseSpellHandler {
public:
    Chain<> doAction(Cast action, const SpellComponent& component) override;

private:
    void mindControl(const Piece& piece, const std::string& newOwner, bool isForGood) const;
    Chain<> remakeFigures(Pieces pieces);

    Inject<AttackSyncWhenBuildingDestroyed> auras_;
    Inject<EffectsManager> manager_;
    Inject<FigureMotion> figures_;
};

INJECTABLE(MindControlSpell)

template <>
ISpellHandler& findHandler<MindControlSpell>(Injector& injector) {
    return injector.get<MindControlSpell>();
}

Chain<> MindControlSpell::doAction(Cast action, const SpellComponent& component) {
    const Pieces targets = getAreaTargetsFromComp(*action, component).targets;
    if (targets.empty()) co_return;
    co_await animateEach(action, component, targets);
    const auto before = manager_->beginMaxHpSync();
    // A switch sends each piece to the opponent of its own owner, so pieces of both players can
    // trade sides in one cast, and it is lasting. Otherwise all go to the caster, for good only
    // with "permanent".
    const bool isSwitch = component.command == "switch";
    for (const Piece& piece : targets) {
        mindControl(piece,
                    isSwitch ? match_->current()->getOpponent(piece->owner()) : action->owner,
                    isSwitch || component.command == "permanent");
    }
    const auto changes = manager_->endMaxHpSync(before);
    auras_->constrainWithout(targets);
    co_await remakeFigures(targets);
    co_await manager_->applyMaxHpSync(changes);
}

void MindControlSpell::mindControl(const Piece& piece, const std::string& newOwner,
                                   bool isForGood) const {
    // Must come before setOwner, or the new owner would be noted. It is noted just once, so later
    // changes of hands keep the first owner.
    if (piece->originalOwner.empty()) piece->originalOwner = piece->owner();
    // A lasting change also clears what an earlier temporary one left here.
    piece->revertOwner = isForGood ? "" : piece->originalOwner;
    piece->setOwner(newOwner);
}

Chain<> MindControlSpell::remakeFigures(Pieces pieces) {
    Together all;
    // All figures are remade at the same time, and the chain ends with the last of them.
    for (const Piece& piece : pieces) figures_->remakeForNewOwner(piece, all.add());
    co_await all.over();
}

}  // namespace quill

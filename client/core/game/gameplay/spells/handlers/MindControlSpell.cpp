#include "core/game/gameplay/spells/handlers/MindControlSpell.h"

#include <algorithm>

#include "core/game/cards/SpellComponent.h"
#include "core/game/config/GameConfig.h"
#include "core/game/gameplay/combat/AttributeProvider.h"
#include "core/game/gameplay/combat/ChangeHealth.h"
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
        mindControl(piece,
                    isSwitch ? match_->current()->getOpponent(piece->owner()) : action->owner,
                    isSwitch || component.command == "permanent");
    }
    const auto changes = manager_->endMaxHpSync(before);
    maxHealthConstrain(targets);
    co_await remakeFigures(targets);
    co_await manager_->applyMaxHpSync(action, changes);
}

void MindControlSpell::mindControl(const Piece& piece, const std::string& newOwner,
                                   bool isForGood) const {
    if (piece->originalOwner.empty()) piece->originalOwner = piece->owner();
    piece->revertOwner = isForGood ? "" : piece->originalOwner;
    piece->setOwner(newOwner);
}

Chain<> MindControlSpell::remakeFigures(Pieces pieces) {
    Together all;
    for (const Piece& piece : pieces) figures_->remakeForNewOwner(piece, all.add());
    co_await all.over();
}

void MindControlSpell::maxHealthConstrain(const Pieces& taken) {
    if (config_->getBoolean("fixMaxHP", match_->currentVersion())) return;
    if (std::ranges::none_of(taken, [](const Piece& piece) { return piece->isBuilding(); })) return;
    for (const Piece& unit : match_->getUnits()) {
        health_->execute(unit, std::min(0, attributes_->maxHealth(unit) - unit->health()));
    }
}

}  // namespace client

#include "rules/play/spells/RemoveEffectSpell.h"

#include "rules/play/show/CombatAnimator.h"
#include "rules/play/triggers/EffectsManager.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/pieces/CombatObjectEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(RemoveEffectSpell)

Chain<> RemoveEffectSpell::doAction(Cast action, const SpellComponent& component) {
    const Pieces targets = getAreaTargetsFromComp(*action, component).targets;
    const auto before = manager_->beginMaxHpSync();
    for (const Piece& piece : targets) strip(piece, component.getValue());
    const auto changes = manager_->endMaxHpSync(before);
    if (animator_->getData(*action, component).hasAnimation()) {
        co_await animateEach(action, component, targets);
    }
    co_await manager_->applyMaxHpSync(changes);
}

void RemoveEffectSpell::strip(const Piece& piece, const std::string& effectName) {
    if (effectName.empty()) {
        piece->clearEffects();
    } else {
        piece->clearEffect(effectName);
    }
    manager_->constrainMaxHealth(piece);
    send(CombatObjectEvent::UPDATE, piece);
    send(CombatObjectEvent::HEALTH_DISPLAY_UPDATE, piece);
}

}  // namespace quill

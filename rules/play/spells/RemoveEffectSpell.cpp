/*
 * Strips effects from the targets at once and shows it afterwards. The stripping happens between
 * the two calls that compare maximum health, and the changes found there are played after the
 * animation, if there is one.
 */
#include "base/Injector.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/play/spells/BaseSpellHandler.h"
#include "rules/play/triggers/EffectsManager.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/pieces/CombatObjectEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

/// Takes one effect off pieces, or all of them.
class RemoveEffectSpell : public BaseSpellHandler {
public:
    Chain<> doAction(Cast action, const SpellComponent& component) override;

private:
    void strip(const Piece& piece, const std::string& effectName);

    Inject<EffectsManager> manager_;
};

INJECTABLE(RemoveEffectSpell)

template <>
ISpellHandler& findHandler<RemoveEffectSpell>(Injector& injector) {
    return injector.get<RemoveEffectSpell>();
}

Chain<> RemoveEffectSpell::doAction(Cast action, const SpellComponent& component) {
    const Pieces targets = getAreaTargetsFromComp(*action, component).targets;
    const auto before = manager_->beginMaxHpSync();
    for (const Piece& piece : targets) strip(piece, component.getValue());
    const auto changes = manager_->endMaxHpSync(before);
    // The effects are already gone by now, so a component without an animation skips only the
    // show.
    if (animator_->getData(*action, component).hasAnimation()) {
        co_await animateEach(action, component, targets);
    }
    co_await manager_->applyMaxHpSync(changes);
}

void RemoveEffectSpell::strip(const Piece& piece, const std::string& effectName) {
    // A component that names no effect clears them all.
    if (effectName.empty()) {
        piece->clearEffects();
    } else {
        piece->clearEffect(effectName);
    }
    // Comes after the clearing, because a lost effect may have changed the maximum, and before the
    // events, so that they announce the settled piece.
    manager_->constrainMaxHealth(piece);
    send(CombatObjectEvent::UPDATE, piece);
    send(CombatObjectEvent::HEALTH_DISPLAY_UPDATE, piece);
}

}  // namespace quill

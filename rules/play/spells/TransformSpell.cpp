/*
 * Replaces the unit behind its target pieces by renaming them in place, so that the same objects
 * go on under another name. doAction collects the targets, plays their animation, settles one name
 * for them together, loads the figure and then changes the pieces one after another. Health
 * follows one of two rules, which EffectsManager selects. The displays are updated at the end,
 * also when there was no name and no piece changed.
 */
#include <algorithm>
#include <string>

#include "base/Injector.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/effects/ChangeCombatObjects.h"
#include "rules/play/show/FigureMotion.h"
#include "rules/play/spells/BaseSpellHandler.h"
#include "rules/play/triggers/EffectsManager.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/CombatObjectEvent.h"
#include "rules/state/pieces/ICombatObject.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

/// Turns pieces into another unit. They keep their place, their owner and their effects.
class TransformSpell : public BaseSpellHandler {
public:
    Chain<> doAction(Cast action, const SpellComponent& component) override;

private:
    /// Empty when the server has dealt no more names.
    std::string takeName(const SpellComponent& component) const;
    /// So that nobody is invisible for a moment.
    Chain<> preload(std::string unitName, Pieces pieces);
    void transform(const Piece& piece, const std::string& unitName);
    void keepAlive(const Piece& piece);

    Inject<AttributeProvider> attributes_;
    Inject<ChangeCombatObjects> board_;
    Inject<EffectsManager> manager_;
    Inject<FigureMotion> figures_;
};

INJECTABLE(TransformSpell)

template <>
ISpellHandler& findHandler<TransformSpell>(Injector& injector) {
    return injector.get<TransformSpell>();
}

Chain<> TransformSpell::doAction(Cast action, const SpellComponent& component) {
    const Pieces targets = getAreaTargetsFromComp(*action, component).targets;
    // Leaves before takeName, so that a cast that hits nobody asks for no special card.
    if (targets.empty()) co_return;
    co_await animateEach(action, component, targets);
    const std::string unitName = takeName(component);
    if (!unitName.empty()) {
        co_await preload(unitName, targets);
        for (const Piece& piece : targets) transform(piece, unitName);
    }
    co_await answered([&](Done done) { board_->updateDisplays(std::move(done)); });
}

std::string TransformSpell::takeName(const SpellComponent& component) const {
    const std::string& name = component.getValue();
    return component.command == "specialCards" ? match_->matchData()->takeSpecialCard(name) : name;
}

// Loads the figure once for each different owner: pieces of owners A, A and B lead to two loads.
// The parameters are values because the coroutine still needs them after it was suspended.
Chain<> TransformSpell::preload(std::string unitName, Pieces pieces) {
    std::vector<std::string> owners;
    for (const Piece& piece : pieces) {
        if (std::ranges::find(owners, piece->owner()) != owners.end()) continue;
        owners.push_back(piece->owner());
        co_await answered(
            [&](Done done) { figures_->preload(unitName, owners.back(), std::move(done)); });
    }
}

void TransformSpell::transform(const Piece& piece, const std::string& unitName) {
    // Must be read before setName, since the same lookup gives the new unit's health afterwards.
    const std::int32_t before = content_->definition(piece).health;
    piece->setName(unitName);
    keepAlive(piece);
    if (manager_->followsMaximum()) {
        piece->setHealth(attributes_->maxHealth(piece));
        piece->armor = attributes_->maxArmor(piece);
    } else {
        // Only growth counts. From 3 to 5 base health, a piece with 2 left goes to 4. From 5 to 3
        // the gain is -2, which counts as 0, and the health is left to constrainMaxHealth.
        const std::int32_t gain = content_->definition(piece).health - before;
        piece->setHealth(piece->health() + std::max(gain, 0));
        manager_->constrainMaxHealth(piece);
    }
    send(CombatObjectEvent::HEALTH_DISPLAY_UPDATE, piece);
}

/// What weakened somebody big must not kill the small one.
void TransformSpell::keepAlive(const Piece& piece) {
    // A maximum of -2 gives 3 missing points, a maximum of 1 or more gives none. This has to
    // happen before transform sets the health, as that depends on the maximum.
    const std::int32_t missing = 1 - attributes_->maxHealth(piece);
    if (missing > 0) manager_->add(piece, "permanent_max_health", missing, true);
}

}  // namespace quill

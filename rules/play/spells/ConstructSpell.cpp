/*
 * Puts up a building on the aimed tile in two phases. populateSpellData takes an id into the
 * action's spell data, and doAction later makes the piece with it. Both ask findTile, so a tile
 * that isn't free yields neither an id nor a building. The piece is prepared before the animation
 * and put on the board after it; health changes, fresh numbers and the building's own casts follow
 * in that order.
 */
#include "base/Injector.h"
#include "rules/play/effects/UnitFactory.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/play/spells/BaseSpellHandler.h"
#include "rules/play/spells/CastOnSummon.h"
#include "rules/play/spells/ShoveStealthUnitsAside.h"
#include "rules/play/spells/SummonPlacement.h"
#include "rules/play/targets/ValidPositionStrategy.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/BuildingInstance.h"
#include "rules/state/pieces/CombatObjectEvent.h"

namespace quill {

/// Puts up a building.
class ConstructSpell : public BaseSpellHandler {
public:
    /// Its id is settled before anything else happens.
    void populateSpellData(SpellAction& action, const SpellComponent& component) override;
    Chain<> doAction(Cast action, const SpellComponent& component) override;

private:
    std::optional<Tile> findTile(const SpellAction& action) const;
    Piece make(SpellAction& action, const SpellComponent& component, Tile tile) const;
    /// Its auras are to be seen at once.
    void refreshUnits();

    Inject<BuildingFactory> factory_;
    Inject<CastOnSummon> triggers_;
    Inject<EffectsManager> manager_;
    Inject<ShoveStealthUnitsAside> shove_;
    Inject<SummonPlacement> placement_;
    Inject<ValidPositionStrategy> positions_;
};

INJECTABLE(ConstructSpell)

template <>
ISpellHandler& findHandler<ConstructSpell>(Injector& injector) {
    return injector.get<ConstructSpell>();
}

std::optional<Tile> ConstructSpell::findTile(const SpellAction& action) const {
    // Free here means free as far as the owner can see, so a unit may still be hidden on the tile.
    const Tile tile = tileOf(getAreaTarget(action));
    return positions_->isFreeInSight(tile, action.owner) ? std::optional(tile) : std::nullopt;
}

void ConstructSpell::populateSpellData(SpellAction& action, const SpellComponent&) {
    if (findTile(action)) placement_->takeId(action.spellData.newBuildings, action.nextPlan);
}

Chain<> ConstructSpell::doAction(Cast action, const SpellComponent& component) {
    // What an earlier component did may have taken the place.
    const auto tile = findTile(*action);
    if (!tile) co_return;
    // Units that the owner's view didn't reveal have to leave the tile before the building is made
    // for it.
    shove_->execute(*tile);
    const Piece building = make(*action, component, *tile);
    placement_->prepare(building);
    co_await doSpellAnimation(action, component, getAreaTarget(*action));
    const bool fadesIn = animator_->getData(*action, component).fadeIn;
    const auto changes = co_await placement_->put(building, fadesIn);
    co_await manager_->applyMaxHpSync(changes);
    refreshUnits();
    // Initiatives are left at their default, so the building casts both its summon list and its
    // initiatives.
    co_await triggers_->castOwn(action->owner, building);
}

Piece ConstructSpell::make(SpellAction& action, const SpellComponent& component, Tile tile) const {
    const auto& ids = action.spellData.newBuildings;
    // The counter lives in the action, so several buildings of one cast take successive ids: the
    // first gets index 0, the second index 1. When there is no list or it has run out, the factory
    // gets an empty id.
    const std::size_t next = action.nextBuilding++;
    return factory_->make(content_->valueOf(component, action.spell), action.spell,
                          component.command == "obstacle" ? "npc" : action.owner, tile,
                          ids && next < ids->size() ? (*ids)[next] : std::string());
}

void ConstructSpell::refreshUnits() {
    for (const Piece& unit : match_->getUnits()) {
        send(CombatObjectEvent::HEALTH_DISPLAY_UPDATE, unit);
        send(CombatObjectEvent::ATTACK_UPDATED, unit);
    }
}

}  // namespace quill

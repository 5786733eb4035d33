/*
 * Carries the state of the match over to the containers on the board. An event about one piece
 * refreshes that piece, while events about the turn, the match or a finished action go through
 * updateAll(), which runs onState() for each container. onState() sets the attack first, then
 * showEffects() sets effects, mark and icons. Nothing about the pieces is stored here: each call
 * reads the match anew and finds the container through CombatObjectDisplay, and a piece without
 * one is skipped.
 */
#include <algorithm>

#include "base/BusListener.h"
#include "client/core/controls/InstanceCanActStrategy.h"
#include "client/core/looks/GraphicSourceStrategy.h"
#include "client/core/settings/UserSettings.h"
#include "client/views/board/CombatObjectContainer.h"
#include "client/views/board/CombatObjectDisplay.h"
#include "client/views/board/PieceLabels.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/orders/TurnBegin.h"
#include "rules/play/show/GameDisplayEvent.h"
#include "rules/play/turns/DoStealthHint.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/match/ActionQueueEvent.h"
#include "rules/state/match/CombatObjectModel.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/TurnEvent.h"
#include "rules/state/pieces/CombatObjectEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "rules/state/pieces/Piece.h"
#include "rules/state/pieces/Unit.h"

namespace quill {

/// Lets the pictures of the pieces show what the match knows of them: numbers, effects, targets,
/// and what they can still do.
class CombatObjectDisplayState : public BusListener {
public:
    void postConstruct();

private:
    void onAttack(const Piece& piece);
    void onHealth(const Piece& piece);
    void onState(const Piece& piece);
    void updateAll();
    void onActionDone();
    void updateMarks();
    void updateMark(const Piece& piece);
    void updateStealth();
    void showTarget(const Piece& piece);
    void hideTarget(const Piece& piece);

    void showAttack(const Piece& piece);
    void showEffects(CombatObjectContainer& container);
    void showMark(CombatObjectContainer& container);

    Inject<AttributeProvider> attributes_;
    Inject<InstanceCanActStrategy> actions_;
    Inject<CombatObjectDisplay> display_;
    Inject<CombatObjectModel> definitions_;
    Inject<EffectsProvider> provider_;
    Inject<GraphicSourceStrategy> graphics_;
    Inject<MatchModel> match_;
    Inject<TurnBegin> passing_;
};

INJECTABLE(CombatObjectDisplayState)

void CombatObjectDisplayState::postConstruct() {
    // CombatObjectDisplay sends this for pieces it has just created or refreshed, which is how a
    // new container gets its first numbers and effects.
    listen(CombatObjectEvent::UPDATE, &CombatObjectDisplayState::onState);
    listen(CombatObjectEvent::ATTACK_UPDATED, &CombatObjectDisplayState::onAttack);
    listen(CombatObjectEvent::HEALTH_DISPLAY_UPDATE, &CombatObjectDisplayState::onHealth);
    listen(TurnEvent::NEW_TURN, &CombatObjectDisplayState::updateAll);
    listen(TurnEvent::SWITCH_END, &CombatObjectDisplayState::updateAll);
    listen(MatchEvent::MATCH_UPDATED, &CombatObjectDisplayState::updateAll);
    listen(ActionQueueEvent::CANCELLED, &CombatObjectDisplayState::updateAll);
    listen(ActionEvent::DISPLAY_COMPLETE, &CombatObjectDisplayState::onActionDone);
    listen(ActionEvent::DISPLAY_SKIPPED, &CombatObjectDisplayState::onActionDone);
    listen(CombatObjectContainer::STANDS_AGAIN, &CombatObjectDisplayState::updateMark);
    // The setting touches only the marks, so numbers and effects are left alone.
    listen(UserSettings::UNIT_FEEDBACK_UPDATE, &CombatObjectDisplayState::updateMarks);
    listen(DoStealthHint::STEALTH_HINT_UPDATE, &CombatObjectDisplayState::updateStealth);
    listen(GameDisplayEvent::SHOW_RETICULE, &CombatObjectDisplayState::showTarget);
    listen(GameDisplayEvent::HIDE_RETICULE, &CombatObjectDisplayState::hideTarget);
}

// Refreshes either one number or those of all units. A null piece means that no single piece is
// known to have changed, so it takes the wide way, as does a piece whose definition has
// bonusConditions.
void CombatObjectDisplayState::onAttack(const Piece& piece) {
    const ICombatObject* const definition = piece ? definitions_->getFromInstance(piece) : nullptr;
    // What gives others a bonus changes their numbers, too.
    if (piece && (!definition || definition->bonusConditions.empty())) return showAttack(piece);
    for (const Piece& unit : match_->getUnits()) showAttack(unit);
}

void CombatObjectDisplayState::showAttack(const Piece& piece) {
    const auto container = display_->getContainer(piece);
    const ICombatObject* const definition = definitions_->getFromInstance(piece);
    // The container is missing before a piece is first shown and after it was removed. Without a
    // definition there is no base value to compare with.
    if (!container || !definition) return;
    const std::int32_t attack = attributes_->attackDisplay(piece);
    // The second number is the attack by definition: 3 physical and 1 magic damage give 4. With a
    // current attack of 6 the call gets 6 and 4.
    container->stats().updateAttack(attack, definition->physical_damage + definition->magic_damage);
    // A building with an attack of 0 shows no number, while a unit shows its 0.
    container->stats().showAttack(!piece->isBuilding() || attack > 0);
}

void CombatObjectDisplayState::onHealth(const Piece& piece) {
    const auto container = display_->getContainer(piece);
    const ICombatObject* const definition = definitions_->getFromInstance(piece);
    if (!container || !definition) return;
    // Health and armour come from the piece as it is now, the last value from its definition.
    container->stats().updateHealth(piece->health(), piece->armor, definition->health);
}

void CombatObjectDisplayState::onState(const Piece& piece) {
    onAttack(piece);
    const auto container = display_->getContainer(piece);
    // A container stays listed until the next fastUpdate() even if its piece has left the match,
    // so the match data is asked before the effects are read.
    if (container && match_->matchData()->objectExists(piece)) showEffects(*container);
}

// The cost grows with the pieces that give bonuses, as each of them refreshes all units. Ten
// containers, two of them with bonusConditions, and eight units make 8 + 2 * 8 = 24 calls of
// showAttack().
void CombatObjectDisplayState::updateAll() {
    // Runs over a copy that shares ownership, so the containers live through the loop even if the
    // list changes meanwhile.
    for (const auto& container : std::vector(display_->getContainers())) {
        onState(container->piece());
    }
}

void CombatObjectDisplayState::updateMarks() {
    for (const auto& container : display_->getContainers()) showMark(*container);
}

// Skipped actions end here just like shown ones, for the match has changed either way.
void CombatObjectDisplayState::onActionDone() {
    // Until everybody has heard it, the piece counts as busy. All others may feel it, too: who
    // strengthens their neighbours has perhaps moved.
    restart(0, &CombatObjectDisplayState::updateAll);
}

void CombatObjectDisplayState::updateMark(const Piece& piece) {
    if (const auto container = display_->getContainer(piece)) showMark(*container);
}

void CombatObjectDisplayState::updateStealth() {
    for (const auto& container : display_->getContainers()) container->updateStealth();
}

void CombatObjectDisplayState::showTarget(const Piece& piece) {
    if (const auto container = display_->getContainer(piece)) container->setTarget(true);
}

void CombatObjectDisplayState::hideTarget(const Piece& piece) {
    if (const auto container = display_->getContainer(piece)) container->setTarget(false);
}

void CombatObjectDisplayState::showEffects(CombatObjectContainer& container) {
    const Piece& piece = container.piece();
    // The list is built from nothing and handed over whole each time, so an effect that has ended
    // drops out simply by not being named.
    std::vector<std::string> names = provider_->getAllInclusive(piece);
    if (piece->isFoil) names.push_back(graphics_->getFoilEffectByName(piece->name()));
    // Null for a piece that is no unit, which therefore adds no aura.
    const Unit* const unit = definitions_->getUnit(piece);
    if (unit && !unit->aura_graphic.empty()) names.push_back(unit->aura_graphic);
    container.setEffects(std::move(names));
    showMark(container);
    container.icons().update(piece);
}

// An early return leaves the last mark standing. Marks passed over while the turn changes are made
// up for by updateAll() at SWITCH_END.
void CombatObjectDisplayState::showMark(CombatObjectContainer& container) {
    const Piece& piece = container.piece();
    // Who leaves a match lets all figures stop, and then there is nothing to know of them.
    if (!match_->current() || piece->isDead()) return;
    // While the turn passes it changes every moment; the end tells for good.
    if (!passing_->isSwitching()) container.setMark(actions_->getMark(piece));
}

}  // namespace quill

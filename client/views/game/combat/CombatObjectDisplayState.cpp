/*
 * Keeps the figures on the board in step with their pieces: attack and health, effects, icons, the
 * target sign and the mark for spent or ready. Events concern either one piece or the whole board;
 * updateAll() sends each container through onState(), which renews the attack and then effects,
 * mark and icons. Health isn't part of that path and has its own event. No state of a piece is
 * stored here: each pass reads the models anew and finds the container by its piece, and a piece
 * without one is passed over.
 */
#include "views/game/combat/CombatObjectDisplayState.h"

#include <algorithm>

#include "core/game/gameplay/actions/ActionEvent.h"
#include "core/game/gameplay/actions/ActionPlaybackEvent.h"
#include "core/game/gameplay/actions/ActionQueueEvent.h"
#include "core/game/gameplay/actions/DoStealthHint.h"
#include "core/game/gameplay/actions/GameActionAuthorizer.h"
#include "core/game/gameplay/actions/InstanceCanActStrategy.h"
#include "core/game/gameplay/actions/PlaybackStateModel.h"
#include "core/game/gameplay/combat/AttributeProvider.h"
#include "core/game/gameplay/effects/Effect.h"
#include "core/game/gameplay/effects/EffectsModel.h"
#include "core/game/gameplay/effects/EffectsProvider.h"
#include "core/game/gameplay/effects/assets/EffectIconRepository.h"
#include "core/game/gameplay/map_objects/CombatObjectEvent.h"
#include "core/game/gameplay/map_objects/CombatObjectModel.h"
#include "core/game/gameplay/map_objects/GameDisplayEvent.h"
#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"
#include "core/game/gameplay/map_objects/Unit.h"
#include "core/game/gameplay/map_objects/assets/GraphicSourceStrategy.h"
#include "core/game/gameplay/player/CurrentPlayer.h"
#include "core/game/gameplay/turns/TurnEvent.h"
#include "core/game/gameplay/turns/TurnManager.h"
#include "core/game/match/MatchData.h"
#include "core/game/match/MatchEvent.h"
#include "core/game/match/MatchModel.h"
#include "core/user/settings/UserSettings.h"
#include "framework/assets/TextureAtlasLoader.h"
#include "views/game/combat/CombatObjectDisplay.h"
#include "views/game/combat/container/CombatObjectContainer.h"
#include "views/game/combat/container/StatsDisplayContainer.h"
#include "worldDisplay/ObjectView.h"

namespace client {

INJECTABLE(CombatObjectDisplayState)

namespace {

constexpr const char* ICON_SHEET = "ui-effectIcon";
constexpr const char* FIRST_STRIKE = "__first_strike";
constexpr const char* SUMMON_SICKNESS = "summon_sick_attack";

}  // namespace

void CombatObjectDisplayState::postConstruct() {
    listen(CombatObjectEvent::UPDATE, &CombatObjectDisplayState::onState);
    listen(CombatObjectEvent::ATTACK_UPDATED, &CombatObjectDisplayState::onAttack);
    listen(CombatObjectEvent::HEALTH_DISPLAY_UPDATE, &CombatObjectDisplayState::onHealth);
    listen(TurnEvent::NEW_TURN, &CombatObjectDisplayState::updateAll);
    listen(ActionPlaybackEvent::UPDATE, &CombatObjectDisplayState::updateAll);
    listen(MatchEvent::MATCH_UPDATED, &CombatObjectDisplayState::updateAll);
    listen(ActionQueueEvent::CANCELLED, &CombatObjectDisplayState::updateAll);
    // Shown to the end or skipped, an action has changed the board either way, so both lead to the
    // same refresh.
    listen(ActionEvent::DISPLAY_COMPLETE, &CombatObjectDisplayState::onActionDone);
    listen(ActionEvent::DISPLAY_SKIPPED, &CombatObjectDisplayState::onActionDone);
    listen(CombatObjectContainer::STANDS_AGAIN, &CombatObjectDisplayState::updateMark);
    // Only the mark depends on this setting; numbers, effects and icons can stay as they are.
    listen(UserSettings::UNIT_FEEDBACK_UPDATE, &CombatObjectDisplayState::updateMarks);
    listen(DoStealthHint::STEALTH_HINT_UPDATE, &CombatObjectDisplayState::updateStealth);
    listen(GameDisplayEvent::SHOW_RETICULE, &CombatObjectDisplayState::showTarget);
    listen(GameDisplayEvent::HIDE_RETICULE, &CombatObjectDisplayState::hideTarget);
}

void CombatObjectDisplayState::onAttack(const Piece& piece) {
    // A null piece is allowed and stands for no one in particular; it leads to the loop over all
    // units below.
    const ICombatObject* const definition = piece ? definitions_->getFromInstance(piece) : nullptr;
    // What gives others a bonus changes their numbers, too.
    if (piece && (!definition || definition->bonusConditions.empty())) return showAttack(piece);
    for (const Piece& unit : match_->getUnits()) showAttack(unit);
}

void CombatObjectDisplayState::showAttack(const Piece& piece) {
    const auto container = display_->getContainer(piece);
    const ICombatObject* const definition = definitions_->getFromInstance(piece);
    // A piece may have no figure or no definition in this match; then there is nothing to write
    // on.
    if (!container || !definition) return;
    const std::int32_t attack = attributes_->attackDisplay(piece);
    // The second number is the base value, physical and magic together: 3 and 2 give 5, which
    // stands beside the attack the piece has at the moment.
    container->stats().updateAttack(attack, definition->physical_damage + definition->magic_damage);
    // A building shows its attack only above 0, while any other piece shows a 0 as well.
    container->stats().showAttack(!piece->isBuilding() || attack > 0);
}

void CombatObjectDisplayState::onHealth(const Piece& piece) {
    const auto container = display_->getContainer(piece);
    const ICombatObject* const definition = definitions_->getFromInstance(piece);
    if (!container || !definition) return;
    container->stats().updateHealth(piece->health(), piece->armor, definition->health);
}

void CombatObjectDisplayState::onState(const Piece& piece) {
    // The attack comes first and without the check below, because a piece with bonus conditions
    // must renew the others' numbers even if it has no figure itself.
    onAttack(piece);
    const auto container = display_->getContainer(piece);
    // A figure can still stand when its piece has left the match data; its effects are then left
    // alone.
    if (container && match_->matchData()->objectExists(piece)) showEffects(*container);
}

void CombatObjectDisplayState::updateAll() {
    // Goes through a copy of the list, so that the loop holds even if figures come or go while one
    // of them is renewed.
    for (const auto& container : std::vector(display_->getContainers())) {
        onState(container->piece());
    }
}

void CombatObjectDisplayState::updateMarks() {
    for (const auto& container : display_->getContainers()) showMark(*container);
}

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

// Gathers the complete list of effect names before handing it over in one go: those of the piece,
// the foil look for the current version, and the aura from the unit's definition. Mark and icons
// follow here because they depend on the same effects.
void CombatObjectDisplayState::showEffects(CombatObjectContainer& container) {
    const Piece& piece = container.piece();
    std::vector<std::string> names = provider_->getAllInclusive(piece);
    if (piece->isFoil) {
        names.push_back(graphics_->getFoilEffectByName(piece->name(), match_->currentVersion()));
    }
    // Null for a piece that has no unit definition, which then simply has no aura.
    const Unit* const unit = definitions_->getUnit(piece);
    if (unit && !unit->aura_graphic.empty()) names.push_back(unit->aura_graphic);
    container.setEffects(std::move(names));
    showMark(container);
    showIcons(container);
}

// There are two ways to be spent. Summoning sickness without haste counts whatever the settings
// say. Otherwise the greyscale setting must be on, and the piece must have used actions and be
// unable to act; one that can't act but has done nothing yet isn't spent.
bool CombatObjectDisplayState::isSpent(const Piece& piece) const {
    bool isSick = false, hasHaste = false;
    // Both flags are gathered over the whole list before they are judged, since haste may come
    // after the sickness. A sick piece with haste falls through to the second test.
    for (const std::string& name : provider_->getAllInclusive(piece)) {
        const Effect* const effect = effects_->get(name, match_->currentVersion());
        isSick |= name == SUMMON_SICKNESS;
        hasHaste |= effect && effect->find("haste");
    }
    if (isSick && !hasHaste) return true;
    return settings_->isUnitFeedback(UserSettings::UNIT_FEEDBACK_GREYSCALE) &&
           actions_->hasUsedActions(piece) && !actions_->canAct(piece);
}

// Each condition must hold, so a glow appears only on the player's own pieces, in their own turn
// and with the glow setting on. Control is asked apart from canAct(), as a piece may have actions
// left while the player isn't allowed to give orders.
bool CombatObjectDisplayState::isReady(const Piece& piece) const {
    return piece->owner() == player_->id() && turns_->isPlayerTurn() &&
           settings_->isUnitFeedback(UserSettings::UNIT_FEEDBACK_GLOW) &&
           authorizer_->canControlInstance(piece) && actions_->canAct(piece);
}

void CombatObjectDisplayState::showMark(CombatObjectContainer& container) {
    using Mark = CombatObjectContainer::Mark;
    const Piece& piece = container.piece();
    // Who leaves a match lets all figures stop, and then there is nothing to know of them.
    if (!match_->current() || piece->isDead()) return;
    // What is played changes it every moment; the end tells for good.
    if (match_->isEndingTurn || playback_->playing()) return;
    // Spent is asked first and wins: a piece with summoning sickness and no haste is SPENT even if
    // isReady() would hold.
    container.setMark(isSpent(piece) ? Mark::SPENT : isReady(piece) ? Mark::CAN_ACT : Mark::NONE);
}

void CombatObjectDisplayState::showIcons(CombatObjectContainer& container) {
    const Piece& piece = container.piece();
    // Starts from nothing, so that the icons of effects that have ended disappear.
    container.clearIcons();
    for (const Effect* const effect : provider_->getAll(piece)) {
        // The provider's list may hold null entries.
        if (!effect) continue;
        const EffectIconData* const row = icons_->get(effect->name);
        // The effect's own icon goes before the one in the table, and takes only its offset from
        // the row, or 0 without a row. An effect without its own icon uses the row's, unless that
        // is meant for the tooltip only.
        if (!effect->icon.empty()) {
            showIcon(piece, ICON_SHEET, effect->icon, row ? row->offsetX : 0);
        } else if (row && !row->tooltipOnly) {
            showIcon(piece, row->sheet, row->asset, row->offsetX);
        }
    }
    // First strike is a trait of the definition and not looked for among the effects, so its icon
    // is added separately, from its own row.
    const ICombatObject* const definition = definitions_->getFromInstance(piece);
    const EffectIconData* const row = icons_->get(FIRST_STRIKE);
    if (definition && definition->first_strike && row) {
        showIcon(piece, row->sheet, row->asset, row->offsetX);
    }
}

void CombatObjectDisplayState::showIcon(const Piece& piece, const std::string& sheet,
                                        const std::string& asset, double offsetX) {
    // The sheet may be there only later. So the callback copies the piece and the names, and is
    // tied to the life of this object, whose members it uses.
    sheets_->preload(sheet, life_.guard([this, piece, sheet, asset, offsetX] {
        // Looked up again instead of captured, as the figure may have gone while the sheet was
        // loading. Loading may also have failed, so the sheet is checked too.
        const auto container = display_->getContainer(piece);
        if (!container || !sheets_->has(sheet)) return;
        if (const auto icon = sheets_->getTexture(sheet, asset)) {
            container->addIcon(asset, icon, offsetX);
        }
    }));
}

}  // namespace client

/*
 * Puts effects on pieces, takes them off and counts them down, and tells listeners on the bus what
 * to refresh. Health follows its maximum in one of two ways, chosen by followsMaximum(): either it
 * is merely cut down to the maximum, or the change of the maximum is added to it. For the second
 * way a caller takes beginMaxHpSync() before a change, passes it to endMaxHpSync() after it, and
 * awaits applyMaxHpSync() with the result. The greatest values are cached on the pieces
 * themselves.
 */
#include "rules/play/triggers/EffectsManager.h"

#include <algorithm>

#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/effects/EffectReach.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/play/show/CombatObjectDeathDisplay.h"
#include "rules/play/show/MatchSounds.h"
#include "rules/play/triggers/CastOnDeath.h"
#include "rules/state/cards/PlayerSpells.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/SpellEvent.h"
#include "rules/state/pieces/CombatObjectEvent.h"
#include "rules/state/pieces/Effect.h"
#include "rules/state/pieces/ICombatObject.h"

namespace quill {

INJECTABLE(EffectsManager)

namespace {

/// What is left of the longest duration, 9999, at the first countdown after the effect came.
constexpr std::int32_t JUST_CAME_TO_STAY = 9998;

constexpr std::string_view ONE_TURN_MODIFIERS[] = {"free_dragon_one_turn", "reduce_cost"};

}  // namespace

const Effect* EffectsManager::find(const Piece& piece, std::string_view effectName) const {
    if (!piece) return nullptr;
    // As add() and remove() both come through here, an effect not allowed on buildings is neither
    // laid on one nor taken off it.
    if (piece->isBuilding() && !content_->mayLieOnBuildings(effectName)) return nullptr;
    return content_->effect(effectName);
}

void EffectsManager::add(const Piece& piece, std::string_view effectName, std::int32_t stack,
                         bool delayUpdates) {
    const Effect* effect = find(piece, effectName);
    if (!effect) return;
    if (effectName == "bleed" && content_->definition(piece).main_base) return;
    piece->addEffect(effect, stack);
    // Comes before the update is sent, so that listeners find the health already cut. A caller
    // that delays updates has to see to both itself; the news of an aura goes out regardless.
    if (!delayUpdates) constrainMaxHealth(piece);
    tellOfAura(*effect);
    if (!delayUpdates) send(CombatObjectEvent::UPDATE, piece);
}

void EffectsManager::remove(const Piece& piece, std::string_view effectName) {
    const Effect* effect = find(piece, effectName);
    if (!effect) return;
    piece->decrementEffectStack(*effect);
    tellOfAura(*effect);
    send(CombatObjectEvent::UPDATE, piece);
}

void EffectsManager::removeStealth(const Piece& piece) {
    for (const PieceEffect& hidden : provider_->getEffectInstancesByEffect(piece, "stealth2")) {
        remove(piece, hidden->name);
    }
}

void EffectsManager::tellOfAura(const Effect& effect) {
    for (const std::string& kind : effect.getEffects()) {
        // Sent without a piece, since an aura may change the attack of others than its bearer.
        if (kind == "aura_friendly") send(CombatObjectEvent::ATTACK_UPDATED);
    }
}

void EffectsManager::decrement() {
    // Settled before any duration goes down, so a "noUnfreeze" that runs out in this very
    // countdown still holds the freeze.
    const bool isHeld = isFreezeHeld();
    for (const Piece& piece : match_->getCombatObjects()) {
        // Has to come before expireForTarget, which compares the remaining duration: 9999 becomes
        // 9998 here and is spared, and at the next countdown 9997 is not.
        piece->decrementEffects();
        // Depends on whose turn the match shows at the moment of the call, so moving decrement()
        // across the change of turn would end the effects of the other side.
        if (piece->owner() != match_->currentTurn()) expireForTarget(piece, isHeld);
        constrainMaxHealth(piece);
        send(CombatObjectEvent::ATTACK_UPDATED, piece);
        send(CombatObjectEvent::HEALTH_DISPLAY_UPDATE, piece);
    }
    clearOneTurnModifiers();
}

bool EffectsManager::isFreezeHeld() const {
    // One living unit with the effect is enough to keep every freeze on the board, whichever side
    // it stands on.
    return std::ranges::any_of(match_->boardUnits(), [this](const Piece& unit) {
        return !unit->isDead() && provider_->has(unit, "noUnfreeze");
    });
}

void EffectsManager::expireForTarget(const Piece& piece, bool isFreezeHeld) {
    piece->removeEffects([&](const EffectInstance& entry) {
        if (entry.duration == JUST_CAME_TO_STAY) return false;
        if (isFreezeHeld && entry.name == "freeze") return false;
        const Effect* effect = content_->effect(entry.name);
        return effect && effect->expireTurnEndForTarget;
    });
}

void EffectsManager::clearOneTurnModifiers() {
    const MatchData* state = match_->matchData();
    if (!state) return;
    bool isAnyCleared = false;
    for (const auto& hand : state->getSpells()) {
        for (const HandCard& card : hand->getList()) {
            for (const std::string_view modifier : ONE_TURN_MODIFIERS) {
                // The erasing is done in the condition itself and must run for each card; the flag
                // merely gathers whether one update is due after the loops.
                if (card->mods.erase(modifier)) isAnyCleared = true;
            }
        }
    }
    if (isAnyCleared) send(SpellEvent::LIST_UPDATED);
}

bool EffectsManager::followsMaximum() const { return content_->flag("fixMaxHP"); }

void EffectsManager::constrainMaxHealth(const Piece& piece) {
    // Where health follows its maximum, applyMaxHpSync does the work, and cutting here as well
    // would take a loss twice. Otherwise health of 12 with a maximum of 10 becomes 10, while 7
    // stays 7.
    if (followsMaximum()) return;
    const std::int32_t maximum = attributes_->maxHealth(piece);
    if (piece->health() > maximum) piece->setHealth(maximum);
}

void EffectsManager::removeForEffectStr(const Piece& piece, std::string_view kind,
                                        const PieceEffects* list) {
    if (!piece) return;
    for (const PieceEffect& entry : list ? *list : piece->getAllEffectInstancesWithCharges()) {
        if (entry->effect != kind || entry->charges <= 0) continue;
        piece->setCharges(entry, entry->charges - 1);
        // Reads the charges anew after setCharges: an entry with 1 charge goes away, one with 3
        // stays with 2.
        if (entry->charges == 0) piece->removeEffectInstance(entry);
    }
}

void EffectsManager::checkResolve() {
    for (const Piece& unit : match_->getUnits()) {
        // Reads the mark and clears it in one step, so a second call doesn't take another stack
        // for the same rescue.
        if (!std::exchange(unit->consumeResolve, false)) continue;
        remove(unit, "resolve");
    }
}

const Vitals& EffectsManager::greatestVitals(const Piece& piece) const {
    // The sum of both counters stands for the state in which the values were worked out. Whatever
    // alters the greatest health or armour has to move it, or the old values are returned.
    const std::uint64_t now = piece->effectChanges() + reach_->changes(piece);
    if (piece->greatestVitals.at != now) {
        piece->greatestVitals = {now,
                                 {attributes_->maxHealth(piece), attributes_->maxArmor(piece)}};
    }
    return piece->greatestVitals.vitals;
}

EffectsManager::BoardVitals EffectsManager::beginMaxHpSync() const {
    BoardVitals vitals;
    vitals.reserve(match_->boardObjects().size());
    for (const Piece& piece : match_->boardObjects()) {
        // Copies the values, as the reference leads into the piece's cache, which a later call
        // overwrites. The pointer serves just to recognise the piece and doesn't keep it alive.
        vitals.emplace_back(piece.get(), greatestVitals(piece));
    }
    return vitals;
}

EffectsManager::VitalsByPiece EffectsManager::endMaxHpSync(const BoardVitals& before) const {
    VitalsByPiece changes;
    for (const Piece& piece : match_->boardObjects()) {
        // The mark excuses a living piece from one comparison and is used up by it. A dead piece
        // is passed over before its mark is touched.
        if (piece->isDead() || std::exchange(piece->suppressMaxHpSync, false)) continue;
        const auto old = std::ranges::find(before, piece.get(), &BoardVitals::value_type::first);
        // A piece that came to the board after the snapshot has nothing to be compared with.
        if (old == before.end()) continue;
        const Vitals now = greatestVitals(piece);
        const Vitals change = {now.hp - old->second.hp, now.armor - old->second.armor};
        if (change.hp != 0 || change.armor != 0) changes[piece->id()] = change;
    }
    return changes;
}

Chain<> EffectsManager::applyMaxHpSync(VitalsByPiece changes) {
    if (!followsMaximum()) co_return;
    // Who dies takes auras and bonuses away from others, who may die of that in turn.
    while (!changes.empty()) {
        // Taken anew in each round, before the changes are applied, so that the next round holds
        // just what this round's deaths altered.
        const BoardVitals before = beginMaxHpSync();
        const Pieces dead = apply(changes);
        if (dead.empty()) co_return;
        // Measured before die(), whose casts may change the board further; their effects don't
        // belong to this round.
        changes = endMaxHpSync(before);
        co_await die(dead);
    }
}

Chain<> EffectsManager::die(Pieces dead) {
    // The display is awaited first, so the casts that follow from the deaths start after it has
    // ended.
    co_await deathDisplay_->showMultiDisplay(dead, {}, {});
    send(CombatObjectEvent::ATTACK_UPDATED);
    co_await castOnDeath_->onTargetsDead(dead, {});
}

Pieces EffectsManager::apply(const VitalsByPiece& changes) {
    Pieces dead;
    const auto heals = std::make_shared<DamageGroup>();
    for (const auto& [id, change] : changes) {
        const Piece piece = match_->getExistingCombatObject(id);
        if (!piece || piece->isDead()) continue;
        if (change.hp > 0) heals->add(piece, change.hp);
        // A higher maximum also heals by as much: from 10 to 13 gives 3 health. A loss is taken in
        // full, which may kill.
        piece->setHealth(piece->health() + change.hp);
        // Armour stops at zero: 1 with a change of -3 becomes 0.
        piece->armor = std::max(0, piece->armor + change.armor);
        if (piece->isDead()) dead.push_back(piece);
        send(CombatObjectEvent::HEALTH_DISPLAY_UPDATE, piece);
    }
    // The group serves sound and display alone, as the health has been set above. One sound covers
    // all the healed pieces.
    if (heals->qualifyingLength() > 0) {
        sounds_->play("impact_heal");
        animator_->flyup(heals, "heal", {});
    }
    return dead;
}

INJECTABLE(PlayerEffectsManager)

void PlayerEffectsManager::add(std::string_view playerId, std::string_view effectName) {
    const Piece castle = mainBase_->findByOwner(playerId);
    if (!castle) return;
    manager_->add(castle, effectName, 1);
    // Looked up apart from the manager, which doesn't report whether it laid the effect on the
    // castle.
    const Effect* effect = content_->effect(effectName);
    // The cards in the hand cost something else now.
    if (effect && effect->find("unitPrice")) send(SpellEvent::LIST_UPDATED);
}

}  // namespace quill

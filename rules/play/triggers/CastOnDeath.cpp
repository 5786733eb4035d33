/*
 * Runs what follows a death: the slayer's victory rush, the last cards of the dead, the answers of
 * other pieces to a last will, and a trap. execute() finds the dead from the damage and hands them
 * to onTargetsDead(), which takes callers with a ready list too. The dead are worked through one
 * at a time, each waiting for the casts of the one before.
 */
#include "rules/play/triggers/CastOnDeath.h"

#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/triggers/ActivateEventSpells.h"
#include "rules/play/triggers/SpringTrap.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/ModifySpellModel.h"
#include "rules/state/pieces/ICombatObject.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(CastOnDeath)

Chain<> CastOnDeath::execute(DamageGroupPtr damage, Options options) {
    co_await onTargetsDead(killedBy(*damage), options);
}

Pieces CastOnDeath::killedBy(const DamageGroup& damage) const {
    Pieces dead;
    for (const DamageInstance& entry : damage.all()) {
        const std::int64_t armor = damage.isPastArmor ? 0 : entry.originalArmor;
        // Being dead isn't enough, this damage must have sufficed by itself, by the values from
        // before it. With 4 health and 1 armor, 5 damage counts; a piece that took 3 and is dead
        // for another reason is left out.
        if (match_->isOnBoard(entry.piece) && entry.piece->isDead() &&
            entry.originalHealth + armor <= entry.damage) {
            dead.push_back(entry.piece);
        }
    }
    return dead;
}

Chain<> CastOnDeath::onTargetsDead(Pieces dead, Options options) {
    // Comes before the obstacles are taken out, so they are passed on as well.
    counts_->trackDeath(dead);
    // Obstacles that have just come do nothing yet.
    std::erase_if(dead, [this](const Piece& piece) {
        return !effects_->getEffectInstancesByEffect(piece, "obstacle_sickness").empty();
    });
    for (const Piece& piece : dead) {
        // Asked right before each piece and not for the whole list, since the casts for an earlier
        // one may have led to the handling of a later one.
        if (!isHandled(piece)) co_await handle(piece, options);
    }
}

bool CastOnDeath::isHandled(const Piece& dead) {
    auto& handled = match_->castOnDeathHandled;
    // Asking also marks: the first call for an id inserts it and returns false, the next returns
    // true. Without a set, nothing is marked and every call goes on.
    return handled && !handled->insert(dead->id()).second;
}

// Suppressing the last will also stops the procs of other pieces, but cards from "castOnDeath"
// effects are still cast. The victory rush runs once for each dead piece, so three kills give
// three.
Chain<> CastOnDeath::handle(Piece dead, Options options) {
    const bool hasLastWill =
        !content_->definition(dead).last_wills.empty() && !options.suppressLastWill;
    if (options.slayedByInstance) co_await castVictoryRush(options.slayedByInstance);
    co_await castLastCards(dead, hasLastWill);
    if (hasLastWill) co_await externalActivateLastWillProcs();
    co_await springTrap(dead);
}

Chain<> CastOnDeath::castVictoryRush(Piece slayer) {
    const CastGroup group = casts_->getGroup();
    const std::string& own = content_->definition(slayer).victory_rush;
    if (!own.empty()) group->add(slayer->owner(), own, 1, slayer, slayer);
    const auto cards =
        effects_->getEffectsWithStringValues(slayer, "victory_rush", EffectFilter::BASIC);
    group->addFromEffectList(slayer->owner(), cards, slayer, slayer);
    co_await casts_->executeAndRelease(group);
}

Chain<> CastOnDeath::castLastCards(Piece dead, bool withLastWill) {
    auto cards = effects_->getEffectsWithStringValues(dead, "castOnDeath");
    if (withLastWill) {
        const auto& lastWills = content_->definition(dead).last_wills;
        // Cards from effects go first, the piece's own last wills after them.
        cards.insert(cards.end(), lastWills.begin(), lastWills.end());
    }
    co_await lists_->execute(dead->owner(), dead, cards);
}

Chain<> CastOnDeath::externalActivateLastWillProcs() {
    const CastGroup group = casts_->getGroup();
    for (const Piece& piece : match_->getCombatObjects()) {
        const std::string& card = content_->definition(piece).last_will_proc;
        if (!card.empty()) group->add(piece->owner(), card, 1, piece);
    }
    co_await casts_->executeAndRelease(group);
}

Chain<> CastOnDeath::springTrap(Piece dead) {
    // A unit that dies in its own player's turn springs no trap, and neither does a building.
    if (dead->isBuilding() || dead->owner() == match_->currentTurn()) co_return;
    co_await traps_->execute(dead->owner(), "trapOnUnitDestroyed", dead);
}

}  // namespace quill

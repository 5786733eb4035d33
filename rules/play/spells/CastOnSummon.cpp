/*
 * Casts what an arriving piece sets off: its own lists, the opponent's traps, and the cards with
 * which effects of both players answer. The three public methods don't call one another, so the
 * caller decides which run and in what order. Reactions from both sides are gathered into one
 * group and run together, while charges are spent on the owner's castle.
 */
#include "rules/play/spells/CastOnSummon.h"

#include "platform/data/Numbers.h"
#include "rules/play/effects/PlayerEffectsProvider.h"
#include "rules/play/triggers/ActivateEventSpells.h"
#include "rules/play/triggers/SpringTrap.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/Effect.h"
#include "rules/state/pieces/EffectInstance.h"
#include "rules/state/pieces/ICombatObject.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(CastOnSummon)

Chain<> CastOnSummon::castOwn(std::string owner, Piece piece, bool withInitiatives) {
    const ICombatObject& definition = content_->definition(piece);
    co_await casts_->execute(owner, piece, definition.castOnSummons);
    if (withInitiatives) co_await casts_->execute(owner, piece, definition.initiatives);
}

Chain<> CastOnSummon::springTraps(Piece unit) {
    // Traps answer only a unit whose owner has the current turn.
    if (unit->owner() != match_->currentTurn()) co_return;
    co_await traps_->execute(match_->getCurrentOpponent(unit->owner()), "trapOnUnitPlayed", unit);
}

Chain<> CastOnSummon::castReactions(std::string owner, Piece unit) {
    constexpr std::string_view OF_FRIENDS = "castOnFriendlySummon";
    auto cards = effects_->getEffectsWithStringValues(match_->getCurrentOpponent(owner),
                                                      "castOnEnemySummon", unit->id());
    const auto friendly = effects_->getEffectsWithStringValues(owner, OF_FRIENDS, unit->id());
    cards.insert(cards.end(), friendly.begin(), friendly.end());
    if (cards.empty()) co_return;
    const CastGroup group = groups_->getGroup();
    const Piece castle = mainBase_->findByOwner(owner);
    // This handler refers to locals of this call, so it must not stay on the group. It is cleared
    // once the cards are in, before the group runs.
    group->modifyHandler = [&](std::string_view, SpellAction&, double times) {
        if (castle) removeForEffectStr(castle, OF_FRIENDS, platform::toInt32(times));
    };
    group->addFromEffectList(owner, cards, unit);
    group->modifyHandler = nullptr;
    co_await groups_->executeAndRelease(group);
}

void CastOnSummon::removeForEffectStr(const Piece& castle, std::string_view kind,
                                      std::int32_t charges) const {
    for (const PieceEffect& entry : castle->getAllEffectInstancesWithCharges()) {
        if (entry->effect != kind) continue;
        castle->setCharges(entry, entry->charges - charges);
        // With 2 stacks, 3 charges left and 3 to spend, the charges reach 0, one stack goes, and
        // the other starts again with the charges its definition gives.
        if (entry->charges != 0) continue;
        castle->decrementStack(entry);
        if (entry->stack <= 0) continue;
        const Effect* definition = content_->effect(entry->name);
        castle->setCharges(entry, definition ? definition->getCharges(kind) : -1);
    }
}

}  // namespace quill

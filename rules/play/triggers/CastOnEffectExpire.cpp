/*
 * Collects and casts the cards that are due around the start of a turn. execute() does both in one
 * step and then counts the turn. The other groups are filled by one call and cast by a later
 * castSpellsGroup(), so that the caller can let effects count down in between. Filling reads
 * effects, definitions and the board, and doesn't change them.
 */
#include "rules/play/triggers/CastOnEffectExpire.h"

#include "base/Injector.h"
#include "rules/play/triggers/ActivateEventSpells.h"
#include "rules/state/actions/TurnActions.h"
#include "rules/state/content/GameMode.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/TurnEvent.h"
#include "rules/state/pieces/ICombatObject.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(CastOnEffectExpire)

template <>
Chain<ActionEnd> carryOut<CastOnExpireAction>(Injector& injector, const Action& action) {
    return injector.get<CastOnEffectExpire>().execute(
        std::static_pointer_cast<CastOnExpireAction>(action));
}

Chain<ActionEnd> CastOnEffectExpire::execute(std::shared_ptr<CastOnExpireAction> action) {
    const std::string& player = action->owner;
    // The group is filled completely before anything is cast, so a card can't add to what this
    // turn start sets off.
    const CastGroup group = casts_->getGroup();
    for (const Piece& piece : livingPieces()) {
        addExpiring(*group, player, piece);
        // A piece answers to the turn of its own player with one kind and to that of anybody else
        // with the other, but casts for its own player in both cases.
        const char* begin = piece->owner() == player ? "castAtTurnBegin" : "castAtEnemyTurnBegin";
        addEffects(*group, piece->owner(), piece, begin);
        addSpecials(*group, piece, begin);
        if (isStandingCastAllowed(piece, player)) addStanding(*group, piece);
    }
    // Noted now, because casting empties the list.
    const bool isEmpty = group->list.empty();
    // With the check on, a piece that an earlier card has killed loses the cards it still had in
    // the group.
    co_await casts_->executeAndRelease(group, true);
    // After the casts, so the cards still see the old turn count.
    if (action->countsTurn) countTurn();
    co_return isEmpty ? ActionEnd::SKIPPED : ActionEnd::COMPLETE;
}

Pieces CastOnEffectExpire::livingPieces() const {
    Pieces pieces = match_->getBuildings();
    pieces.insert(pieces.end(), match_->boardUnits().begin(), match_->boardUnits().end());
    std::erase_if(pieces, [](const Piece& piece) { return piece->isDead(); });
    return pieces;
}

// The caster is the player whose turn it is, not the owner of the piece. An effect with duration 1
// is in its last turn; one with 2 adds nothing yet.
void CastOnEffectExpire::addExpiring(EventSpellsActivateGroup& group, std::string_view caster,
                                     const Piece& piece) {
    for (const EffectInstance& entry : piece->getMatchingEffects("castOnExpire")) {
        if (entry.duration == 1) group.add(caster, entry.stringValue, entry.stack, piece, piece);
    }
}

void CastOnEffectExpire::addEffects(EventSpellsActivateGroup& group, std::string_view caster,
                                    const Piece& piece, std::string_view kind) {
    for (const EffectInstance& entry : piece->getMatchingEffects(kind)) {
        // The stack goes along, so an effect stacked three times is added with 3.
        group.add(caster, entry.stringValue, entry.stack, piece, piece);
    }
}

void CastOnEffectExpire::addSpecials(EventSpellsActivateGroup& group, const Piece& piece,
                                     std::string_view special) const {
    for (const std::string& card : content_->definition(piece).specialValues(special)) {
        group.add(piece->owner(), card, 1, piece, piece);
    }
}

// In a mode with halfAura, a piece casts these in its own player's turns, and those of "npc" in
// everybody's. In other modes, pieces cast them at the start of both players' turns.
bool CastOnEffectExpire::isStandingCastAllowed(const Piece& piece, std::string_view player) const {
    const GameMode* mode = content_->mode();
    const bool isOnTurn = piece->owner() == player || piece->owner() == "npc";
    if (mode && mode->halfAura && !isOnTurn) return false;
    // Who has just come does nothing yet.
    return piece->getMatchingEffects("obstacle_sickness").empty() &&
           !piece->hasEffectByName("summon_sick_attack") && !piece->hasEffectByName("summon_sick");
}

void CastOnEffectExpire::addStanding(EventSpellsActivateGroup& group, const Piece& piece) const {
    addSpecials(group, piece, "obstacleEffect");
    const std::string& aura = content_->definition(piece).aura;
    if (!aura.empty()) group.add(piece->owner(), aura, 1, piece, piece);
}

void CastOnEffectExpire::countTurn() {
    if (!match_->matchData()) return;
    // The match and its data each hold the count; both get the same new value before listeners
    // hear of it.
    match_->current()->turnCount = ++match_->matchData()->turnCount;
    send(TurnEvent::COUNTED);
}

// Has to be filled before the countdown, or an effect that runs out in it would be missed.
CastGroup CastOnEffectExpire::getPostDecrementCast() {
    const CastGroup group = casts_->getGroup();
    for (const Piece& piece : livingPieces()) {
        if (piece->owner() != match_->currentTurn()) continue;
        addEffects(*group, piece->owner(), piece, "castAtTurnBeginAfterDecrement");
        addSpecials(*group, piece, "castAtTurnBeginAfterDecrement");
    }
    return group;
}

CastGroup CastOnEffectExpire::getAwakenCast() {
    const CastGroup group = casts_->getGroup();
    for (const Piece& piece : livingPieces()) {
        if (piece->owner() != match_->currentTurn()) continue;
        addEffects(*group, piece->owner(), piece, "awaken_proc");
    }
    return group;
}

// Call this before the awakening group is cast, since casting empties the list that is read here.
CastGroup CastOnEffectExpire::getCastOnAwaken(const CastGroup& awakening, const Action& action) {
    const CastGroup group = casts_->getGroup();
    const std::string caster = action ? action->owner : match_->currentTurn();
    std::vector<std::string> cards;
    for (const Piece& building : match_->boardBuildings()) {
        // Living buildings of the caster alone add cards, and two with the same card add it twice.
        if (building->isDead() || building->owner() != caster) continue;
        for (std::string& card : content_->definition(building).specialValues("castOnAwaken")) {
            cards.push_back(std::move(card));
        }
    }
    // Each entry gets all the cards before the next one does: two entries and three cards make six
    // casts.
    for (const auto& awaken : awakening->list) {
        const Piece target = match_->getCombatObject(awaken->target);
        for (const std::string& card : cards) group->add(caster, card, 1, target);
    }
    return group;
}

Chain<> CastOnEffectExpire::castSpellsGroup(CastGroup group) {
    // The caster check is off, unlike in execute(): cards of pieces that died since the group was
    // filled are cast too.
    co_await casts_->executeAndRelease(group);
}

}  // namespace quill

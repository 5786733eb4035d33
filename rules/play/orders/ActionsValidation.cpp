/*
 * Checks an action against the current state of the match and gives the first reason that speaks
 * against it, or nothing. ActionsValidation sorts actions by their type: casts go to
 * CastValidation, while moves and attacks first need an actor that findActor() accepts. A combined
 * move and attack has to pass as a move, and is then judged from the tile where the walk ends.
 * Nothing is changed on the way, so a check can be repeated freely.
 */
#include "rules/play/orders/ActionsValidation.h"

#include "rules/play/casting/AllowSpellStrategy.h"
#include "rules/play/combat/StrikeRules.h"
#include "rules/play/effects/CombatActionStrategy.h"
#include "rules/play/movement/Pathing.h"
#include "rules/play/orders/CreateCombinedMoveAndAttack.h"
#include "rules/play/targets/SpellComponentTargetStrategy.h"
#include "rules/play/targets/SpellTargetStrategy.h"
#include "rules/play/targets/ValidPositionStrategy.h"
#include "rules/play/turns/VictoryManager.h"
#include "rules/state/actions/BoardActions.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/cards/PlayerSpells.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/ModifySpellModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

/// The same for a card that a player casts.
class CastValidation {
public:
    std::optional<Refusal> check(const SpellAction& cast) const;

private:
    bool isPaidInCards(const SpellAction& cast, const PlayerSpells& hand) const;
    bool isValidTarget(const SpellAction& cast) const;
    bool isValidTile(const SpellAction& cast, Tile tile) const;

    Inject<AllowSpellStrategy> allow_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<ModifySpellModel> modifySpells_;
    Inject<SpellTargetStrategy> targets_;
    Inject<ValidPositionStrategy> positions_;
};

INJECTABLE(ActionsValidation)
INJECTABLE(CastValidation)

std::optional<Refusal> ActionsValidation::check(const Action& action) const {
    // Once somebody has won, every action is refused, whatever its kind.
    if (!victory_->checkForVictor().empty()) return Refusal::NOT_NOW;
    const IAction* record = action.get();
    if (const auto* cast = dynamic_cast<const SpellAction*>(record)) return casts_->check(*cast);
    if (const auto* move = dynamic_cast<const MovementAction*>(record)) {
        return checkMove(*move, move->unit);
    }
    if (const auto* attack = dynamic_cast<const AttackAction*>(record)) return checkAttack(*attack);
    const auto* both = dynamic_cast<const MoveAndAttackAction*>(record);
    // An action of any other kind passes without a further check.
    return both ? checkMoveAndAttack(*both) : std::nullopt;
}

std::optional<Refusal> CastValidation::check(const SpellAction& cast) const {
    const PlayerSpells* hand = match_->getPlayerSpells(cast.owner);
    const HandCard card = hand ? hand->findByCardId(cast.cardId) : nullptr;
    // The card must be in the hand under its id and also bear the name of the spell, so an id
    // can't be paired with another card's spell.
    if (cast.owner != match_->currentTurn() || !card || card->name != cast.spell) {
        return Refusal::NOT_NOW;
    }
    // From here the order decides which reason the player gets: what the card itself forbids, then
    // the price, then the target.
    if (const auto refusal = allow_->check(card)) return refusal;
    if (!isPaidInCards(cast, *hand)) return Refusal::TOO_DEAR;
    return isValidTarget(cast) ? std::nullopt : std::optional(Refusal::WRONG_TARGET);
}

/// Some cards cost another one of the hand.
bool CastValidation::isPaidInCards(const SpellAction& cast, const PlayerSpells& hand) const {
    const Spell* spell = content_->card(cast.spell);
    const auto& given = cast.spellData.discard;
    // A spell with a discard of 0 takes no card, any other value exactly one; too many are refused
    // just like too few. An unknown spell can't be paid for at all.
    if (!spell || given.size() != (spell->discard == 0 ? 0 : 1)) return false;
    // The card given up must be in the hand and can't be the one being cast.
    return given.empty() || (given[0].id != cast.cardId && hand.findByCardId(given[0].id));
}

bool CastValidation::isValidTarget(const SpellAction& cast) const {
    const SpellTargetInfo& info = targets_->getTargetInfo(cast.spell);
    // Without a target to choose, whatever the action names as its target is ignored.
    if (info.type == SpellTargetInfo::TYPE_IMMEDIATE) return true;
    if (info.type == SpellTargetInfo::TYPE_AREA) {
        const auto tile = readTargetTile(cast.target);
        // A target that can't be read as a tile is refused.
        return tile && isValidTile(cast, *tile);
    }
    // For the remaining types the target is the id of a piece, which is looked up on the board.
    return targets_->canBeSpellTarget(cast.spell, cast.getLocalSpell(),
                                      match_->getCombatObject(cast.target), cast.owner);
}

bool CastValidation::isValidTile(const SpellAction& cast, Tile tile) const {
    // A unit that takes the place of another one comes there, wherever the card was dropped.
    if (targets_->getTargetInfo(cast.spell).value == "__unit") {
        const auto place = modifySpells_->getReplacementPoint(cast.owner);
        // If there is no such place, or it isn't valid for the owner, the tile of the drop is
        // judged like that of any other area spell.
        if (place && positions_->isValid(place->x, place->y, cast.owner)) return true;
    }
    return targets_->canBeSpellAreaTarget(cast.spell, tile, cast.owner);
}

Piece ActionsValidation::findActor(const IAction& action, std::string_view id) const {
    const Piece piece = match_->getExistingCombatObject(id);
    // Three things must hold: the piece lives, it belongs to the owner of the action, and it is
    // that owner's turn. Callers answer a null with NOT_NOW.
    const bool mayAct = piece && !piece->isDead() && piece->owner() == action.owner &&
                        action.owner == match_->currentTurn();
    return mayAct ? piece : nullptr;
}

std::optional<Refusal> ActionsValidation::checkMove(const PathAction& move,
                                                    const std::string& unit) const {
    const Piece piece = findActor(move, unit);
    if (!piece) return Refusal::NOT_NOW;
    // A piece without moves left and a path it can't walk give the same refusal.
    const bool isValid =
        !actions_->hasUsedAllMoves(piece) && pathing_->canWalk(piece, move.getPath());
    return isValid ? std::nullopt : std::optional(Refusal::NO_WAY);
}

std::optional<Refusal> ActionsValidation::checkAttack(const AttackAction& attack) const {
    const Piece actor = findActor(attack, attack.actor);
    // Looked up without findActor(), since a target may belong to the other player; whether it may
    // be struck is up to StrikeRules.
    const Piece target = match_->getExistingCombatObject(attack.target);
    if (!actor || !target) return Refusal::NOT_NOW;
    if (!actions_->hasUsedAllActions(actor) && strikes_->allows(actor, target)) return {};
    return strikes_->getRefusal(actor, target);
}

std::optional<Refusal> ActionsValidation::checkMoveAndAttack(
    const MoveAndAttackAction& action) const {
    // Has already found the actor by the same id, so the second findActor() below can't come back
    // null.
    if (const auto refusal = checkMove(action, action.actor)) return refusal;
    const Piece actor = findActor(action, action.actor);
    const Piece target = match_->getExistingCombatObject(action.target);
    if (!target) return Refusal::NOT_NOW;
    // The last argument is the one that findPlaces() of CreateCombinedMoveAndAttack passes as
    // well, so offering and checking such an action ask StrikeRules the same question. A plain
    // attack leaves it out.
    if (actions_->hasUsedAllActions(actor) || !strikes_->allows(actor, target, true)) {
        return strikes_->getRefusal(actor, target);
    }
    // Distance and blocking are measured from the end of the path, not from where the actor stands
    // now.
    return combined_->getRefusalFrom(*action.getDestination(), actor, target);
}

}  // namespace quill

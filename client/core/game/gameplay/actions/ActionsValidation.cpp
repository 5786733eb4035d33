/*
 * Decides whether an action may run in the current state of the match. isValid turns everything
 * down once there is a victor and then picks the check that fits the action's type. The checks ask
 * the match and the injected strategies and store nothing, so they can run as often as needed.
 */
#include "core/game/gameplay/actions/ActionsValidation.h"

#include "core/game/gameplay/actions/BoardActions.h"
#include "core/game/gameplay/actions/CombatActionStrategy.h"
#include "core/game/gameplay/actions/SpellAction.h"
#include "core/game/gameplay/actions/movement/Pathing.h"
#include "core/game/gameplay/actions/movement/ValidPositionStrategy.h"
#include "core/game/gameplay/combat/AttackRangeStrategy.h"
#include "core/game/gameplay/combat/AttributeProvider.h"
#include "core/game/gameplay/combat/HealRangeStrategy.h"
#include "core/game/gameplay/combat/RangeStrategy.h"
#include "core/game/gameplay/spells/ModifySpellModel.h"
#include "core/game/gameplay/spells/PlayerSpells.h"
#include "core/game/gameplay/spells/play/AllowSpellStrategy.h"
#include "core/game/gameplay/spells/targetting/SpellComponentTargetStrategy.h"
#include "core/game/gameplay/spells/targetting/SpellTargetStrategy.h"
#include "core/game/gameplay/turns/VictoryManager.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(ActionsValidation)

bool ActionsValidation::isValid(const Action& action) const {
    if (!victory_->checkForVictor().empty()) return false;
    const IAction* record = action.get();
    if (const auto* cast = dynamic_cast<const SpellAction*>(record)) return isValidCast(*cast);
    if (const auto* move = dynamic_cast<const MovementAction*>(record)) {
        return isValidMove(*move, move->unit);
    }
    if (const auto* attack = dynamic_cast<const AttackAction*>(record)) {
        return isValidAttack(*attack);
    }
    // An action of a type that has no check here counts as valid, so a new type passes until it
    // gets a branch of its own.
    const auto* both = dynamic_cast<const MoveAndAttackAction*>(record);
    return !both || isValidMoveAndAttack(*both);
}

bool ActionsValidation::hasTurn(const Piece& piece) const {
    return piece->owner() == match_->currentTurn();
}

bool ActionsValidation::isValidCast(const SpellAction& cast) const {
    // A cast names its card by id and its spell by name; both must fit the same card in the
    // owner's hand.
    const PlayerSpells* hand = match_->getPlayerSpells(cast.owner);
    const HandCard card = hand ? hand->findByCardId(cast.cardId) : nullptr;
    return cast.owner == match_->currentTurn() && card && card->name == cast.spell &&
           allow_->hasCost(card, true) && isValidTarget(cast);
}

bool ActionsValidation::isValidTarget(const SpellAction& cast) const {
    const SpellTargetInfo& info = targets_->getTargetInfo(cast.spell);
    // An immediate spell needs no target, so cast.target isn't read.
    if (info.type == SpellTargetInfo::TYPE_IMMEDIATE) return true;
    if (info.type == SpellTargetInfo::TYPE_AREA) {
        // For an area spell the target text holds a tile, and a text that gives none makes the
        // cast invalid.
        const auto tile = readTargetTile(cast.target);
        return tile && isValidTile(cast, *tile);
    }
    // For the other types the target is the id of a combat object.
    return targets_->canBeSpellTarget(cast.spell, cast.getLocalSpell(),
                                      match_->getCombatObject(cast.target), cast.owner);
}

bool ActionsValidation::isValidTile(const SpellAction& cast, Tile tile) const {
    // A unit that takes the place of another one comes there, wherever the card was dropped.
    if (targets_->getTargetInfo(cast.spell).value == "__unit") {
        // Without a valid replacement point the dropped tile is judged by the usual area rule.
        const auto place = modifySpells_->getReplacementPoint(cast.owner);
        if (place && positions_->isValid(place->x, place->y, cast.owner)) return true;
    }
    return targets_->canBeSpellAreaTarget(cast.spell, tile, cast.owner);
}

bool ActionsValidation::isValidMove(const PathAction& move, const std::string& unit) const {
    const Piece piece = match_->getCombatObject(unit);
    // The range is measured from the piece's tile to the end of the path, not along it: with a
    // movement of 3 a distance of 3 passes and 4 fails.
    const auto end = move.getDestination();
    // piece and end are tested first, as the conditions after them read both.
    return piece && end && hasTurn(piece) &&
           positions_->isAppearsValidIgnoringStealth(end->x, end->y, piece->owner()) &&
           !actions_->hasUsedAllMoves(piece) &&
           RangeStrategy::getRangeDistanceByPoints(piece->tile(), *end) <=
               attributes_->movement(piece);
}

bool ActionsValidation::isValidAttack(const AttackAction& attack) const {
    const Piece actor = match_->getExistingCombatObject(attack.actor);
    const Piece target = match_->getExistingCombatObject(attack.target);
    if (!actor || !target || actor->isDead() || target->isDead() || !hasTurn(actor)) return false;
    // A target of the same owner means healing, which goes by its own range and isn't tested for
    // blocking here.
    if (actor->owner() == target->owner()) return healRange_->inRange(actor, target);
    return attackRange_->inRange(actor, target) && !attackRange_->isBlocked(actor, target);
}

bool ActionsValidation::isValidMoveAndAttack(const MoveAndAttackAction& action) const {
    if (!isValidMove(action, action.actor)) return false;
    const Piece actor = match_->getExistingCombatObject(action.actor);
    const Piece target = match_->getExistingCombatObject(action.target);
    if (!actor || !target || actor->isDead() || target->isDead()) return false;
    // isValidMove has turned down an empty path, so there is a destination to read.
    const Tile end = *action.getDestination();
    // Range and blocking are judged from the tile where the move ends, so a target that is too far
    // away now can still be valid. Unlike a plain move, the end must also be reachable for the
    // pathing.
    return pathing_->getValidMovement(actor).isReachable(end.x, end.y) &&
           !attackRange_->tooFarAway(
               actor, target, RangeStrategy::getRangeDistanceByPoints(end, target->tile())) &&
           !attackRange_->isBlocked(actor, target, end);
}

}  // namespace client

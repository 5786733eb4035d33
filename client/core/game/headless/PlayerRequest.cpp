/*
 * Checks an action against the match before it is trusted to the rules. prepare picks the test by
 * the action's concrete type: casts are matched with the owner's hand, walks are followed tile by
 * tile, and strikes are put to the authorizer. Everything is read from the match and the models;
 * the one thing changed is a cast that has passed, which gets its card and loses some of its given
 * data.
 */
#include "core/game/headless/PlayerRequest.h"

#include "core/game/cards/Spell.h"
#include "core/game/cards/SpellModel.h"
#include "core/game/gameplay/actions/BoardActions.h"
#include "core/game/gameplay/actions/GameActionAuthorizer.h"
#include "core/game/gameplay/actions/SpellAction.h"
#include "core/game/gameplay/actions/movement/Pathing.h"
#include "core/game/gameplay/combat/AttributeProvider.h"
#include "core/game/gameplay/combat/RangeStrategy.h"
#include "core/game/gameplay/spells/PlayerSpells.h"
#include "core/game/gameplay/spells/play/AllowSpellStrategy.h"
#include "core/game/match/MatchModel.h"

namespace client {

// Lets the injector build the class and fill its Inject members.
INJECTABLE(PlayerRequest)

bool PlayerRequest::prepare(IAction& action) const {
    // Casts come first and need the mutable action, since prepareCast writes to it. The other
    // kinds are only read.
    if (auto* cast = dynamic_cast<SpellAction*>(&action)) return prepareCast(*cast);
    if (const auto* move = dynamic_cast<const MovementAction*>(&action)) {
        return isWalk(*move, move->unit);
    }
    if (const auto* attack = dynamic_cast<const AttackAction*>(&action)) {
        return isStrike(attack->actor, attack->target);
    }
    // Both halves must hold. The strike is judged without regard to range, because the actor still
    // stands where the walk begins.
    if (const auto* both = dynamic_cast<const MoveAndAttackAction*>(&action)) {
        return isWalk(*both, both->actor) && isStrike(both->actor, both->target);
    }
    // Any type not handled above is refused, surrender excepted, so a new kind of action needs its
    // own branch here.
    return action.type() == "surrender";
}

// Refuses a cast unless the card is in the owner's hand, bears the name of the spell, isn't a
// sub-action, is paid for and passes the restrictions. The action is left untouched on refusal.
bool PlayerRequest::prepareCast(SpellAction& cast) const {
    const PlayerSpells* hand = match_->getPlayerSpells(cast.owner);
    const HandCard card = hand ? hand->findByCardId(cast.cardId) : nullptr;
    // The order matters: isPaid dereferences the owner's hand without a test, which holds because
    // a card has been found in it by then.
    if (!card || card->name != cast.spell || cast.isSubAction || !isPaid(cast) ||
        !allow_->isPassRestrictions(card)) {
        return false;
    }
    cast.setLocalSpell(card);
    // These are results of the cast, not choices of the player, so values sent along are thrown
    // away.
    cast.spellData.newUnits.reset();
    cast.spellData.newBuildings.reset();
    cast.spellData.usingPoints.clear();
    return true;
}

bool PlayerRequest::isPaid(const SpellAction& cast) const {
    const Spell* spell = spells_->getSpell(cast.spell, match_->currentVersion());
    const auto& given = cast.spellData.discard;
    // Any discard cost other than 0 asks for exactly one card: with a discard of 0 one given card
    // is refused, and with 1 an empty list is.
    if (!spell || given.size() != (spell->discard == 0 ? 0 : 1)) return false;
    // The card being cast can't pay for itself, and the one given must be in the same hand.
    return given.empty() || (given[0].id != cast.cardId &&
                             match_->getPlayerSpells(cast.owner)->findByCardId(given[0].id));
}

// A reachable end isn't enough, as the path could still leap or wander. With a movement of 3, a
// path of 4 tiles is refused even if its end lies 2 tiles away.
bool PlayerRequest::isWalk(const PathAction& move, std::string_view unit) const {
    const Piece piece = match_->getExistingCombatObject(unit);
    const auto end = move.getDestination();
    if (!end || !authorizer_->canMove(piece) ||
        !pathing_->getValidMovement(piece).isReachable(end->x, end->y)) {
        return false;
    }
    const TileList path = move.getPath();
    // The path is measured from where the piece stands now, so its first tile must be a neighbour
    // of that one.
    Tile from = piece->tile();
    for (const Tile& to : path) {
        if (RangeStrategy::getRangeDistanceByPoints(from, to) != 1) return false;
        from = to;
    }
    return std::int32_t(path.size()) <= attributes_->movement(piece);
}

bool PlayerRequest::isStrike(std::string_view actorId, std::string_view targetId) const {
    const Piece actor = match_->getExistingCombatObject(actorId);
    const Piece target = match_->getExistingCombatObject(targetId);
    return authorizer_->canUseAction(actor) &&
           authorizer_->canBeActionTargetIfInRange(actor, target);
}

}  // namespace client

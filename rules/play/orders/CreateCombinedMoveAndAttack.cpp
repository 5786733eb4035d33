/*
 * Looks for a tile that a piece can walk to and from which it then reaches its target.
 * findPlaces() first rules out hopeless pairs and sums up the target's surroundings as Places: the
 * nearest and farthest distance and whether the view can be blocked. Tiles are then tested against
 * both Places and the movement map, either all of them for getTiles() or until the first fit for
 * findTile(). getRefusalFrom() uses the same Places without the map, so a tile is judged alike
 * when it is offered and when the action is validated.
 */
#include "rules/play/orders/CreateCombinedMoveAndAttack.h"

#include <algorithm>
#include <ranges>

#include "rules/play/combat/AttackRangeStrategy.h"
#include "rules/play/combat/AttackTargetStrategy.h"
#include "rules/play/combat/StrikeRules.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/orders/GameActionAuthorizer.h"
#include "rules/state/actions/BoardActions.h"
#include "rules/state/actions/PlayerChoice.h"
#include "rules/state/pieces/RangeStrategy.h"

namespace quill {

INJECTABLE(CreateCombinedMoveAndAttack)
INJECTABLE(PlayerChoice)

namespace {

/// The columns or rows around the target's, from the actor's side of it onward: the place of a step
/// from 0 to twice the range.
std::int32_t lineAt(std::int32_t step, std::int32_t actor, std::int32_t target,
                    std::int32_t range) {
    // With a range of 2, a target at 5 and an actor at 3 the steps 0 to 4 give 3, 4, 5, 6, 7, so
    // the near side is tried first.
    if (actor < target) return target - range + step;
    // The mirror image: for an actor at 8 the same target gives 7, 6, 5, 4, 3.
    if (actor > target) return target + range - step;
    // On the same line it starts at the target and swings outward: 5, 6, 4, 7, 3.
    return step % 2 ? target + (step + 1) / 2 : target - step / 2;
}

}  // namespace

bool CreateCombinedMoveAndAttack::canActorDoMoveAndAttack(const Piece& actor) const {
    return authorizer_->canMove(actor) && authorizer_->canUseAction(actor);
}

std::shared_ptr<MoveAndAttackAction> CreateCombinedMoveAndAttack::getAction(
    const Piece& actor, const PathingNodeMap2D& movementMap, const Piece& target) const {
    if (!canActorDoMoveAndAttack(actor)) return nullptr;
    const auto tile = findTile(actor, movementMap, target);
    if (!tile) return nullptr;
    return std::make_shared<MoveAndAttackAction>(
        actor->owner(), actor->id(), movementMap.getPath(tile->x, tile->y), target->id());
}

std::optional<Refusal> CreateCombinedMoveAndAttack::getRefusalFrom(Tile tile, const Piece& actor,
                                                                   const Piece& target) const {
    return getPlaces(actor, target).getRefusal(tile);
}

std::optional<Refusal> CreateCombinedMoveAndAttack::Places::getRefusal(Tile tile) const {
    const auto distance = RangeStrategy::getRangeDistanceByPoints(target->tile(), tile);
    // Both limits are included: a tile at exactly the nearest or farthest distance fits.
    if (distance > farthest) return Refusal::TOO_FAR;
    if (distance < nearest) return Refusal::TOO_CLOSE;
    // The line to the target is looked at last, and only when it can be blocked at all.
    const bool isBlocked =
        isBlocking && AttackRangeStrategy::optimizedIsBlockedByPoints(target, tile.x, tile.y);
    return isBlocked ? std::optional(Refusal::BLOCKED) : std::nullopt;
}

CreateCombinedMoveAndAttack::Places CreateCombinedMoveAndAttack::getPlaces(
    const Piece& actor, const Piece& target) const {
    const std::int32_t range = attributes_->range(actor);
    // Stealth cuts the range to 1 at most: 4 becomes 1, while 0 stays 0.
    return {target, attributes_->minRange(actor),
            targets_->hasStealth(target) ? std::min(range, 1) : range, range_->isBlocking(target)};
}

std::optional<CreateCombinedMoveAndAttack::Places> CreateCombinedMoveAndAttack::findPlaces(
    const Piece& actor, const Piece& target) const {
    if (!target) return {};
    // A range of 2 and a movement of 3 reach 5, so a target at a distance of 6 is dropped before a
    // single tile is tested.
    const std::int32_t reach = attributes_->range(actor) + attributes_->movement(actor);
    if (RangeStrategy::getRangeDistance(actor, target) > reach ||
        !strikes_->allows(actor, target, true)) {
        return {};
    }
    return getPlaces(actor, target);
}

TileList CreateCombinedMoveAndAttack::getTiles(const Piece& actor,
                                               const PathingNodeMap2D& movementMap,
                                               const Piece& target) const {
    const auto places = findPlaces(actor, target);
    if (!places) return {};
    TileList tiles = movementMap.getTiles();
    // Erasing keeps the order in which the map lists its tiles.
    std::erase_if(tiles, [&](Tile tile) { return !places->contains(tile); });
    return tiles;
}

std::optional<Tile> CreateCombinedMoveAndAttack::findTile(const Piece& actor,
                                                          const PathingNodeMap2D& movementMap,
                                                          const Piece& target) const {
    const auto places = findPlaces(actor, target);
    if (!places) return {};
    const auto fits = [&](Tile tile) {
        // Needs both: the piece gets to the tile, and the target is in reach from there.
        return movementMap.isReachable(tile.x, tile.y) && places->contains(tile);
    };
    const std::int32_t range = places->farthest;
    // The player may have shown from where.
    for (const Tile tile : std::views::reverse(choice_->dragTiles)) {
        // Starts with the last tile of the drag; one that doesn't fit is passed over in favour of
        // those before it.
        if (fits(tile)) return tile;
    }
    // Tries the square around the target column by column, 25 tiles for a range of 2. The first
    // fit wins, so the order of lineAt() decides between several good tiles.
    for (std::int32_t column = 0; column <= 2 * range; ++column) {
        const std::int32_t x = lineAt(column, actor->x(), target->x(), range);
        for (std::int32_t row = 0; row <= 2 * range; ++row) {
            const Tile tile{x, lineAt(row, actor->y(), target->y(), range)};
            if (fits(tile)) return tile;
        }
    }
    return {};
}

}  // namespace quill

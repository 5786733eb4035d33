/*
 * Shoves pieces along paths of tiles, all in one direction or, for the circle command, each away
 * from the aimed point. doAction settles the direction first, because findTargets sorts by it,
 * then plays the animation, and only afterwards builds each path from the tile where the piece
 * stands. The pushes are started in sorted order and awaited together.
 */
#include <algorithm>

#include "base/Injector.h"
#include "platform/data/Numbers.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/specials/PushPiece.h"
#include "rules/play/spells/BaseSpellHandler.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

/// Pushes pieces some tiles away.
class KnockbackSpell : public BaseSpellHandler {
public:
    Chain<> doAction(Cast action, const SpellComponent& component) override;

private:
    Tile directionOf(const SpellAction& action, const SpellComponent& component) const;
    Pieces findTargets(SpellAction& action, const SpellComponent& component, Tile direction) const;

    Inject<EffectsProvider> effects_;
    Inject<PushPiece> push_;
};

INJECTABLE(KnockbackSpell)

template <>
ISpellHandler& findHandler<KnockbackSpell>(Injector& injector) {
    return injector.get<KnockbackSpell>();
}

namespace {

std::int32_t signOf(double difference) { return (difference > 0) - (difference < 0); }

/// Away from the point, perhaps along both axes.
Tile awayFrom(platform::Point source, Tile tile) {
    // A piece at {7, 3} with the source at {5, 5} gets {1, -1}. One exactly on the source gets {0,
    // 0}, and so a path that stays on its own tile.
    return {signOf(tile.x - source.x), signOf(tile.y - source.y)};
}

/// On a slant the steps go along one axis at a time, first to the side.
TileList pathFrom(Tile tile, Tile direction, std::int32_t steps) {
    // Three steps from {4, 4} along {1, -1} give {5, 4}, {5, 3}, {6, 3}: steps count single tiles,
    // not diagonals. The starting tile is not part of the path.
    const bool isSlant = direction.x != 0 && direction.y != 0;
    TileList path;
    for (std::int32_t step = 0; step < steps; ++step) {
        if (!isSlant || step % 2 == 0) tile.x += direction.x;
        if (!isSlant || step % 2 == 1) tile.y += direction.y;
        path.push_back(tile);
    }
    return path;
}

}  // namespace

Chain<> KnockbackSpell::doAction(Cast action, const SpellComponent& component) {
    const Tile direction = directionOf(*action, component);
    const Pieces targets = findTargets(*action, component, direction);
    co_await doSpellAnimation(action, component, getAreaTarget(*action),
                              Pieces(targets.rbegin(), targets.rend()));

    const std::int32_t steps = platform::toInt32(platform::toNumber(component.getValue()));
    // Read once before the first push, so that all pieces are measured from the same point even if
    // the aimed piece moves.
    const platform::Point source = getTargetPoint(*action);
    const bool isCircle = component.command == "circle";
    Together slides;
    for (const Piece& piece : targets) {
        const Tile way = isCircle ? awayFrom(source, piece->tile()) : direction;
        push_->along(piece, pathFrom(piece->tile(), way, steps), slides.add());
    }
    co_await slides.over();
}

// Up and down are the same for both players, while a push along x depends on the caster's side.
// The circle command gets a direction here too, which doAction uses just for sorting.
Tile KnockbackSpell::directionOf(const SpellAction& action, const SpellComponent& component) const {
    if (component.command == "up") return {0, -1};
    if (component.command == "down") return {0, 1};
    const std::int32_t ahead = action.owner == match_->matchData()->side1 ? 1 : -1;
    return {component.command == "forward" ? -ahead : ahead, 0};
}

/// Those in front come first, and leave their tiles to those behind them.
Pieces KnockbackSpell::findTargets(SpellAction& action, const SpellComponent& component,
                                   Tile direction) const {
    Pieces targets = getAreaTargetsFromComp(action, component).targets;
    std::erase_if(targets,
                  [&](const Piece& piece) { return effects_->has(piece, "knockback_immune"); });
    // The key grows along the direction of the push. With {-1, 0}, pieces at x 4 and 5 get -4 and
    // -5, so the one at 4 moves first.
    std::ranges::stable_sort(targets, std::greater(), [&](const Piece& piece) {
        return piece->x() * direction.x + piece->y() * direction.y;
    });
    return targets;
}

}  // namespace quill

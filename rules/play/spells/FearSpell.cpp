#include <algorithm>
#include <optional>

#include "base/Injector.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/movement/UnitMovement.h"
#include "rules/play/specials/AttackLine.h"
#include "rules/play/spells/BaseSpellHandler.h"
#include "rules/play/targets/ValidPositionStrategy.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/CombatObjectEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

/// Lets units run away as far as they can.
class FearSpell : public BaseSpellHandler {
public:
    Chain<> doAction(Cast action, const SpellComponent& component) override;

private:
    Pieces findTargets(SpellAction& action, const SpellComponent& component) const;
    /// Behind the opponent's end of the board.
    Tile defaultSource(const Piece& unit) const;
    /// Where the unit runs from when the card was aimed there.
    Tile sourceFor(const Piece& unit, platform::Point source) const;
    /// The farthest free tile in the direction; tiles on the way may be taken.
    std::optional<Tile> findRefuge(const Piece& unit, Tile direction) const;
    void flee(const Piece& unit, Tile source, Done arrived);

    Inject<AttributeProvider> attributes_;
    Inject<EffectsProvider> effects_;
    Inject<UnitMovement> movement_;
    Inject<ValidPositionStrategy> positions_;
};

INJECTABLE(FearSpell)

template <>
ISpellHandler& findHandler<FearSpell>(Injector& injector) {
    return injector.get<FearSpell>();
}

namespace {

constexpr double HASTE = 1.5;
constexpr platform::Point BOARD_CENTRE{16.5, 12.5};  // the target of cards without one

Tile awayFrom(Tile source, Tile tile) {
    if (tile.x != source.x) return {tile.x < source.x ? -1 : 1, 0};
    return {0, tile.y < source.y ? -1 : 1};
}

}  // namespace

Chain<> FearSpell::doAction(Cast action, const SpellComponent& component) {
    const Pieces targets = findTargets(*action, component);
    Pieces ready = targets;
    std::erase_if(ready, [this](const Piece& unit) { return attributes_->movement(unit) <= 0; });
    if (ready.empty()) co_return;
    co_await animateEach(action, component, ready);
    // The piece at which the card was aimed may flee as well, and the others still run from here.
    const platform::Point source = getTargetPoint(*action);
    Together flights;
    for (const Piece& unit : targets) {
        // Who was held by a neighbour is free once that one has fled.
        if (attributes_->movement(unit) > 0) flee(unit, sourceFor(unit, source), flights.add());
    }
    co_await flights.over();
}

/// Those nearest to where most of them run come first.
Pieces FearSpell::findTargets(SpellAction& action, const SpellComponent& component) const {
    Pieces targets = getAreaTargetsFromComp(action, component).targets;
    std::erase_if(targets, [&](const Piece& piece) { return effects_->has(piece, "fear_immune"); });
    const std::int32_t ahead = action.owner == match_->matchData()->side1 ? 1 : -1;
    std::ranges::stable_sort(targets, std::greater(),
                             [&](const Piece& piece) { return piece->x() * ahead; });
    return targets;
}

Tile FearSpell::defaultSource(const Piece& unit) const {
    return {unit->owner() == match_->matchData()->side1 ? 21 : 11, 12};
}

Tile FearSpell::sourceFor(const Piece& unit, platform::Point source) const {
    const Tile tile = tileOf(source);
    return source == BOARD_CENTRE || tile == unit->tile() ? defaultSource(unit) : tile;
}

std::optional<Tile> FearSpell::findRefuge(const Piece& unit, Tile direction) const {
    for (std::int32_t steps = attributes_->movement(unit); steps > 0; --steps) {
        const Tile tile = AttackLine::along(unit->tile(), direction, steps);
        if (positions_->isValid(tile.x, tile.y, unit->owner())) return tile;
    }
    return {};
}

void FearSpell::flee(const Piece& unit, Tile source, Done arrived) {
    const Tile from = unit->tile();
    const Tile direction = awayFrom(source, from);
    auto refuge = findRefuge(unit, direction);
    if (!refuge && direction.x != 0) {
        refuge = findRefuge(unit, {0, from.y < source.y ? -1 : 1});
    } else if (!refuge) {
        refuge = findRefuge(unit, {from.x < defaultSource(unit).x ? -1 : 1, 0});
    }
    if (!refuge) {
        movement_->movementFacing(unit, source, from, true);
        return arrived();
    }
    unit->resetPosition(refuge->x, refuge->y);
    send(CombatObjectEvent::POSITION_UPDATED, {.instance = unit, .previous = from});
    TileList path;
    const Tile step{(refuge->x > from.x) - (refuge->x < from.x),
                    (refuge->y > from.y) - (refuge->y < from.y)};
    for (Tile tile = from; tile != *refuge;) {
        tile = AttackLine::along(tile, step, 1);
        path.push_back(tile);
    }
    match_->run(movement_->forceMove(unit, path, from, HASTE), std::move(arrived));
}

}  // namespace quill

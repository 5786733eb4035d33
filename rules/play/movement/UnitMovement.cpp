/*
 * Carries out ordered walks, alone or before an attack. walk lets checkWalk trim the way, then
 * depart spends the move and sets the destination before the first step. For each tile it turns
 * the unit, tests for somebody in the way, lets the figure step, moves the piece and casts the
 * onMovement spells. It ends settled where the unit stands, or, when blocked, in a retreat that
 * looks for a free tile and removes stealth from both units. The ForcedMovement methods supply the
 * facing and the closing events.
 */
#include "rules/play/movement/UnitMovement.h"

#include "base/Injector.h"
#include "rules/play/effects/CombatActionModel.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/movement/Pathing.h"
#include "rules/play/movement/PathingEvent.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/play/show/FacingUpdate.h"
#include "rules/play/show/FigureMotion.h"
#include "rules/play/show/GameDisplayEvent.h"
#include "rules/play/triggers/ActivateEventSpells.h"
#include "rules/play/triggers/EffectsManager.h"
#include "rules/play/tutorial/NuxEvent.h"
#include "rules/play/tutorial/NuxModel.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/MapObjectIndex.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/CombatObjectEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

void ForcedMovement::endWalk(const Piece& unit, bool wasInterrupted) {
    // Ends the walk before the events go out, so that listeners find it over.
    tracker_->end(unit);
    tellOfEnd(unit, wasInterrupted, false);
}

void ForcedMovement::tellOfEnd(const Piece& piece, bool wasInterrupted, bool wasKnockback) {
    send(GameDisplayEvent::MOVEMENT_COMPLETE, {piece, wasInterrupted, wasKnockback});
    send(CombatObjectEvent::UPDATE, piece);
    send(PathingEvent::UPDATE_MOVE_PATHS);
    if (effects_->hasFriendlyAura(piece)) send(CombatObjectEvent::ATTACK_UPDATED);
}

Chain<> ForcedMovement::forceMove(Piece piece, TileList path, Tile from, double speed) {
    if (!path.empty() && path.front() == from) path.erase(path.begin());
    const auto walk = tracker_->begin(piece, speed);
    for (const Tile tile : path) {
        movementFacing(piece, tile, from);
        co_await tracker_->step(walk, tile);
    }
    endWalk(piece, false);
}

void ForcedMovement::slide(const Piece& piece, Tile tile, Done done) {
    figures_->slide(piece, tile, match_->life().guard([this, piece, done = std::move(done)] {
        // Reports before done, so whoever waits goes on after the events are sent.
        tellOfEnd(piece, false, true);
        if (done) done();
    }));
}

void ForcedMovement::movementFacing(const Piece& piece, Tile tile, std::optional<Tile> from,
                                    bool invert) {
    const std::int32_t way = tile.x - from.value_or(piece->tile()).x;
    if (way != 0) facing_->update(piece, (way > 0) != invert ? 1 : -1);
}

INJECTABLE(UnitMovement)

template <>
Chain<ActionEnd> carryOut<MovementAction>(Injector& injector, const Action& action) {
    return injector.get<UnitMovement>().execute(std::static_pointer_cast<MovementAction>(action));
}

namespace {

constexpr double SECONDS_OF_SURPRISE = 0.2;

}  // namespace

Chain<ActionEnd> UnitMovement::execute(std::shared_ptr<MovementAction> action) {
    const WalkEnd end = co_await walk(action, action->unit);
    // An interrupted walk has used the move too, so it counts as complete.
    co_return end == WalkEnd::INVALID ? ActionEnd::SKIPPED : ActionEnd::COMPLETE;
}

Chain<bool> UnitMovement::executeFromMoveAndAttack(std::shared_ptr<MoveAndAttackAction> action) {
    const WalkEnd end = co_await walk(action, action->actor);
    // Kept on the action for what comes after; an interrupted walk still returns true.
    action->interrupted = end == WalkEnd::INTERRUPTED;
    co_return end != WalkEnd::INVALID;
}

Chain<UnitMovement::WalkEnd> UnitMovement::walk(std::shared_ptr<PathAction> action,
                                                std::string unitId) {
    const Piece unit = match_->getExistingCombatObject(unitId);
    // Turns away a missing or dead unit too, before anything is changed or the move is spent.
    const TileList path = pathing_->checkWalk(unit, action->getPath());
    if (path.empty()) co_return WalkEnd::INVALID;
    depart(unit, path.back());
    const WalkPtr walk = tracker_->begin(unit);
    send(NuxEvent::ANY_UNIT_MOVED);
    // Begins with the start tile, so that retreat has somewhere to end. More than one entry means
    // that a step was taken; before that, atDestination may still hold for an old destination that
    // depart left in place.
    TileList walked = {unit->tile()};
    for (const Tile& tile : path) {
        // What is cast on the way can kill it, or throw it off: then it has arrived.
        if (unit->isDead() || (walked.size() > 1 && unit->atDestination())) break;
        movementFacing(unit, tile);
        // Comparing addresses finds the last entry even if the way crosses the same tile twice;
        // this needs the loop variable to be a reference.
        if (!walk->isHurried && pathing_->isBlocked(unit, tile, &tile == &path.back())) {
            co_await retreat(walk, walked);
            manager_->removeStealth(index_->getOccupant(tile.x, tile.y));
            manager_->removeStealth(unit);
            endWalk(unit, true);
            co_return WalkEnd::INTERRUPTED;
        }
        co_await stepOn(walk, tile);
        walked.push_back(tile);
        // Waits for the spells before the next tile, because they can kill or move the unit.
        co_await casts_->execute(
            unit->owner(), unit,
            effects_->getEffectsWithStringValues(unit, "onMovement", EffectFilter::BASIC), true);
    }
    // The unit may have stopped elsewhere than where depart sent it, so the destination is set to
    // its real tile.
    settle(unit, unit->tile());
    endWalk(unit, false);
    co_return WalkEnd::ARRIVED;
}

void UnitMovement::depart(const Piece& unit, Tile destination) {
    if (unit->owner() == player_->id()) {
        for (const char* step : {"SelectUnit", "MoveUnit", "Track_MovedUnit"}) {
            tutorial_->complete(step);
        }
        send(NuxEvent::UNIT_MOVED);
    }
    actions_->usedMove(unit->id());
    // Somebody hidden may stand there.
    if (!index_->isOccupied(destination.x, destination.y)) settle(unit, destination);
}

void UnitMovement::settle(const Piece& unit, Tile destination) {
    unit->setDestination(destination.x, destination.y);
    send(CombatObjectEvent::POSITION_UPDATED, {.instance = unit, .previous = {}});
}

Chain<> UnitMovement::stepOn(WalkPtr walk, Tile tile) {
    co_await tracker_->step(walk, tile);
    // The piece changes its tile only after the wait, so during the step it still stands on the
    // old one.
    walk->piece->setTile(tile);
}

Chain<> UnitMovement::retreat(WalkPtr walk, TileList walked) {
    co_await animator_->moment(SECONDS_OF_SURPRISE);
    const Piece& unit = walk->piece;
    // It may have been passing a friend.
    while (walked.size() > 1 && pathing_->isBlocked(unit, unit->tile(), true)) {
        // With a way from A to B and a friend on B, the unit goes back from B to A. With one entry
        // left it stays, as there is nothing further back.
        walked.pop_back();
        co_await stepOn(walk, walked.back());
    }
    settle(unit, unit->tile());
}

}  // namespace quill

#include "client/core/controls/HudCardEvent.h"
#include "client/views/tutorial/ForcedMoves.h"
#include "client/views/tutorial/NuxSteps.h"
#include "rules/play/combat/AttackDamageStrategy.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/targets/ValidPositionStrategy.h"
#include "rules/play/tutorial/NuxEvent.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "rules/state/pieces/RangeStrategy.h"

namespace quill {

// The last match leaves the player alone with the game, on a board like any other. What is said
// here decides matches, and is best understood when it matters.

namespace {

/// The only lesson with a choice of cards.
Chain<> explainFirstCards(NuxCommand& step) {
    if (!step.isLesson(5) || step.isDone("MulliganExplain")) co_return;
    step.complete("MulliganExplain");
    NuxTarget corner = step.places->middle(0, 1);  // beside the button
    corner.isFree = false;
    corner.leavesLight = true;
    step.say("nux.mulligan", corner);
    co_await step.heard({NuxTrigger::touch(), HudCardEvent::DRAW_FULL_HAND});
}

Chain<> giveFeather(NuxCommand& step) {
    if (!step.isLesson(5, 1) || step.otherNuxDisplayed()) co_return;
    step.say("nux.crusader.start", step.places->middle());
    step.complete("CrusadersStart");
    co_await step.touch();
}

/// In the second lesson or later: who fights hand to hand and can strike somebody armed now.
Chain<> explainStrikingBack(NuxCommand& step) {
    constexpr const char* KEY = "StrikeBackExplain";
    const bool isLater = step.isLesson(2) || step.isLesson(3) || step.isLesson(5);
    if (!isLater || step.isDone(KEY) || !step.isQuiet()) co_return;
    const auto& attributes = step.get<AttributeProvider>();
    const auto& damage = step.get<AttackDamageStrategy>();
    for (const Piece& unit : step.units(true)) {
        for (const Piece& enemy : step.units(false)) {
            const bool strikesBack = attributes.range(unit) == 1 && damage.hasAttackValue(enemy);
            if (!strikesBack || !canStrike(step, unit, enemy)) continue;
            step.complete(KEY);
            NuxTarget target = step.places->piece(enemy, Dock::CENTER_LEFT, 0.5);
            target.lit.pieces.push_back(unit);
            co_return co_await step.tell("nux.strikeBack", target);
        }
    }
}

/// From where somebody without arrows can strike the castle; the board may close some of it.
TileList tilesBeside(NuxCommand& step, Tile castle) {
    const auto& positions = step.get<ValidPositionStrategy>();
    const std::string player = step.get<CurrentPlayer>().id();
    TileList tiles = {{castle.x - 1, castle.y},
                      {castle.x, castle.y - 1},
                      {castle.x, castle.y + 1},
                      {castle.x + 1, castle.y}};
    std::erase_if(tiles, [&](Tile tile) {
        return !positions.inBounds(tile.x, tile.y) ||
               positions.isEnemySpawn(tile.x, tile.y, player);
    });
    return tiles;
}

/// When the first one comes near.
Chain<> explainCastle(NuxCommand& step) {
    constexpr const char* KEY = "CastleExplain";
    constexpr std::int32_t NEAR = 4;  // tiles
    if (!step.isLesson(5) || step.isDone(KEY) || !step.isQuiet()) co_return;
    const Piece castle = step.enemyCastle();
    const auto isNear = [&](const Piece& unit) {
        return RangeStrategy::getRangeDistanceByPoints(unit->tile(), castle->tile()) <= NEAR;
    };
    if (!castle || std::ranges::none_of(step.units(true), isNear)) co_return;
    step.complete(KEY);
    NuxTarget target = step.places->piece(castle, Dock::CENTER_RIGHT, 0.5);
    target.lit.goals = tilesBeside(step, castle->tile());
    co_await step.tell("nux.besideCastle", target);
}

}  // namespace

std::vector<NuxStep> lastLesson() {
    return {
        {"NuxMulliganIntro", &explainFirstCards, {NuxEvent::FIRST_CARDS_SHOWN}, false, true},
        {"NuxMatchFiveIntro", &giveFeather, {NuxEvent::GOLD_RESET_DISPLAY}},
        {"NuxStrikeBack", &explainStrikingBack, {NuxEvent::SHOW_FIRST_PLAY}},
        {"NuxBesideCastle", &explainCastle, {NuxEvent::SHOW_FIRST_PLAY}},
    };
}

}  // namespace quill

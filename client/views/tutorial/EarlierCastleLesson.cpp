#include <algorithm>

#include "client/core/match/MatchMemory.h"
#include "client/views/tutorial/ForcedMoves.h"
#include "client/views/tutorial/NuxSteps.h"
#include "rules/play/tutorial/NuxEvent.h"
#include "rules/play/tutorial/NuxRestrict.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

// An earlier match that led the player by the hand to the enemy's castle.

namespace {

constexpr std::string_view MATCH = "7";
constexpr Tile GATE{12, 12};
constexpr Tile CENTRE{15, 12};
constexpr Tile BESIDE_CASTLE{19, 13};

bool isDue(const NuxCommand& step, std::int32_t turn) {
    return step.isEarlierLesson(MATCH, turn) && step.maySpeak();
}

void hold(NuxCommand& step) {
    step.get<NuxRestrict>().mustWaitToEndTurn = true;
    step.send(NuxEvent::UPDATE);
}

void letGo(NuxCommand& step) {
    step.get<NuxRestrict>().mustWaitToEndTurn = false;
    step.send(NuxEvent::EVENT_COMPLETE);
}

Chain<> readPiece(NuxCommand& step) {
    if (!isDue(step, 1)) co_return;
    Piece candle;
    for (const Piece& unit : step.units(false)) {
        if (unit->name() == "flame_knight_tutorial") candle = unit;
    }
    if (!step.places->isShown(candle)) co_return;
    hold(step);
    co_await explainPiece(step, step.places->piece(candle, Dock::CENTER_LEFT, 0.5));
    co_await step.tell("nux.inspect", step.places->middle());
    step.complete("tooltip_explain", true);
    step.get<MatchMemory>().notes().isCastleIntroduced = true;
    letGo(step);
}

Chain<> playInCentre(NuxCommand& step) {
    if (!isDue(step, 3)) co_return;
    hold(step);
    step.say("nux.playCenter.intro", step.places->middle());
    step.complete("agro_intro", true);
    co_await step.touch();
    const Piece unit = co_await placeUnit(step, GATE, "nux.playCenter.1");
    step.complete("agro_unit_placed", true);
    co_await sendUnit(step, unit, CENTRE, "nux.playCenter.2");
    step.complete("agro_unit_moved", true);
    letGo(step);
}

/// A card must be played on a piece.
Chain<> castOn(NuxCommand& step, Piece enemy, const char* text) {
    auto& restrict = step.get<NuxRestrict>();
    const auto canCast = [&step, enemy] { return !cardsAgainst(step, enemy).empty(); };
    if (!canCast()) co_return;
    restrict.setForceSpellAttack(true);
    NuxTarget target = step.places->piece(enemy, Dock::CENTER_RIGHT, 0.5);
    target.lit.parts = cardsAgainst(step, enemy);
    step.say(text, target);
    co_await step.heardWhile(canCast, {NuxEvent::CARD_PLAYED});
    restrict.setForceSpellAttack(false);
    step.hush();
}

Chain<> attackCastle(NuxCommand& step) {
    const Piece enemy = step.lastUnit(false);
    if (!isDue(step, 5) || !step.places->isShown(enemy)) co_return;
    hold(step);
    co_await castOn(step, enemy, "nux.attackCastle.1");
    step.complete("agro_part_2", true);
    step.complete("agro_spell_played", true);
    co_await strikeCastle(step, 1, "nux.attackCastle.2");
    step.complete("agro_attacked_castle", true);
    const Piece unit = co_await placeUnit(step, GATE, "nux.attackCastle.3");
    step.complete("agro_second_unit", true);
    co_await sendUnit(step, unit, CENTRE, "nux.attackCastle.4");
    step.complete("agro_second_move", true);
    letGo(step);
}

/// The one that stands farthest forward.
Piece firstInLine(const NuxCommand& step) {
    const Pieces units = step.units(true);
    const auto first = std::ranges::max_element(units, {}, &ICombatObjectInstance::x);
    return first == units.end() ? nullptr : *first;
}

Chain<> moveForward(NuxCommand& step) {
    if (!isDue(step, 7)) co_return;
    hold(step);
    step.complete("agro_part_3", true);
    co_await sendUnit(step, firstInLine(step), BESIDE_CASTLE, "nux.advanceForward.1");
    step.complete("agro_moved_out_of_way", true);
    auto& restrict = step.get<NuxRestrict>();
    restrict.setPreventAllActions(true);
    co_await Pause{0.75};
    restrict.setPreventAllActions(false);
    co_await strikeCastle(step, 2, "nux.advanceForward.2");
    step.complete("agro_two_attacks", true);
    const Piece unit = co_await placeUnit(step, GATE, "nux.advanceForward.3");
    step.complete("agro_third_unit_placed", true);
    co_await sendUnit(step, unit, CENTRE, "nux.advanceForward.4");
    step.complete("agro_third_unit_moved", true);
    letGo(step);
}

Chain<> conclude(NuxCommand& step) {
    if (!step.isEarlierLesson(MATCH, 9) || step.otherNuxDisplayed()) co_return;
    step.say("nux.conclusion.1", step.places->middle());
    step.complete("agro_conclusion", true);
    co_await step.touch();
}

}  // namespace

std::vector<NuxStep> earlierCastleLesson() {
    return {
        {"NuxPlayInCenter", &playInCentre, {NuxEvent::GOLD_RESET_DISPLAY}},
        {"NuxAttackCastle", &attackCastle, {NuxEvent::GOLD_RESET_DISPLAY}},
        {"NuxMoveForward", &moveForward, {NuxEvent::GOLD_RESET_DISPLAY}},
        {"NuxAgroConclusion", &conclude, {NuxEvent::GOLD_RESET_DISPLAY}},
        {"NuxMatch7ViewTooltip", &readPiece, {NuxEvent::GOLD_RESET_DISPLAY}},
    };
}

}  // namespace quill

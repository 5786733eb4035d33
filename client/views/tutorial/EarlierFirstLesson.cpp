#include "client/core/controls/CombatSelectedModel.h"
#include "client/core/controls/HudCardEvent.h"
#include "client/core/controls/TurnAnalysis.h"
#include "client/views/hand/CardsHudView.h"
#include "client/views/tutorial/ForcedMoves.h"
#include "client/views/tutorial/NuxSteps.h"
#include "rules/play/show/PlayerGameControlsEvent.h"
#include "rules/play/turns/TurnManager.h"
#include "rules/play/tutorial/NuxEvent.h"
#include "rules/play/tutorial/NuxModel.h"
#include "rules/play/tutorial/NuxRestrict.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/TurnEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

// How the first match was taught before: one thing after the other, and nothing else in between.

namespace {

constexpr std::string_view MATCH = "1";
constexpr Tile FIRST_PLACE{13, 12};
constexpr Tile FIRST_GOAL{15, 12};

Chain<> greet(NuxCommand& step) {
    if (!step.isEarlierLesson(MATCH, 1) || !step.maySpeak()) co_return;
    step.get<NuxRestrict>().forceSpawnPoint = FIRST_PLACE;  // from where he gets to the goal
    step.say("nux.dialog.intro.1", step.places->middle());
    co_await step.tap();
    step.hush();
    co_await Pause{0.4};
    NuxTarget castle = step.places->middle();
    if (const Piece enemy = step.enemyCastle()) castle.lit.pieces = {enemy};
    step.say("nux.dialog.intro.2", castle);
    co_await step.tap();
    step.complete("ShowWelcome");
    step.complete("ShowGreetings");
}

Chain<> showCard(NuxCommand& step) {
    if (step.timesSpoken("NuxFirstMatchIntro") < 2) co_return;
    if (!step.isEarlierLesson(MATCH, 1) || !step.isQuiet()) co_return;
    const auto card = step.places->findCard();
    if (!card) co_return;
    NuxTarget target = step.places->card(card);
    target.lit.goals = {FIRST_PLACE};
    target.lit.hasTrail = true;
    step.say(step.isPC() ? "nux.showCard.pc" : "nux.showCard.drag", target);
    step.pulse();
    co_await step.heard({HudCardEvent::INSPECTED});
}

Chain<> selectUnit(NuxCommand& step) {
    if (!step.isEarlierLesson(MATCH, 1)) co_return;
    step.get<NuxRestrict>().forceSpawnPoint = std::nullopt;
    const Piece unit = step.news().piece;
    if (step.get<CombatSelectedModel>().selected() || !step.places->isShown(unit)) co_return;
    step.say(step.isPC() ? "nux.select.pc" : "nux.select",
             step.places->piece(unit, Dock::CENTER_LEFT, 0.4));
    step.pulse();
    step.complete("ShowPlayableCard");
    step.complete("SelectUnit");
    co_await step.heard({PlayerGameControlsEvent::SELECTED, NuxEvent::UNIT_MOVED});
    step.hush();
    step.send(NuxEvent::UNIT_CAN_MOVE);
}

Chain<> moveUnit(NuxCommand& step) {
    if (step.timesSpoken("NuxSelectUnit") == 0 || !step.isEarlierLesson(MATCH, 1)) co_return;
    const char* text = step.isPC() ? "nux.move.freeform.pc" : "nux.move.freeform";
    co_await sendUnit(step, step.lastUnit(true), FIRST_GOAL, text);
    step.complete("MoveUnit");
    step.send(NuxEvent::EVENT_COMPLETE);
}

Chain<> endTurn(NuxCommand& step, std::int32_t turn, const char* key, const char* text) {
    if (step.timesSpoken("NuxMoveUnit") == 0 || !step.isEarlierLesson(MATCH, turn)) co_return;
    step.say(text, step.places->endTurn());
    step.pulse();
    step.complete(key);
    step.send(NuxEvent::UPDATE);
    co_await step.heard({TurnEvent::SUBMIT_CONFIRMED});
}
Chain<> endFirstTurn(NuxCommand& step) { return endTurn(step, 1, "SubmitButton", "nux.endTurn"); }
Chain<> endSecondTurn(NuxCommand& step) {
    return endTurn(step, 3, "SubmitButton2", "nux.endTurn.2");
}
Chain<> endThirdTurn(NuxCommand& step) {
    return endTurn(step, 5, "SubmitButton3", "nux.endTurn.3");
}

Chain<> showNewCard(NuxCommand& step) {
    if (!step.isEarlierLesson(MATCH, 3) || !step.isQuiet()) co_return;
    const auto card = step.places->findCard();
    if (!card) co_return;
    co_await step.tell("nux.turn2.showCard", step.places->card(card));
    step.hush();
    step.complete("SecondTurnIntro");
    step.send(NuxEvent::SECOND_TURN_INTRO_COMPLETE);
}

/// The first unit that can strike must do so.
Chain<> attack(NuxCommand& step) {
    if (step.timesSpoken("NuxSecondTurnIntro") == 0 || !step.isEarlierLesson(MATCH, 3)) co_return;
    const Piece unit = findFighter(step);
    if (!step.isQuiet() || !step.places->isShown(unit)) co_return;
    auto& restrict = step.get<NuxRestrict>();
    const auto canStrike = [&step] { return findFighter(step) != nullptr; };
    restrict.mustWaitToEndTurn = true;
    restrict.forceAttackAny = true;
    step.say("nux.turn2.attack", step.places->piece(unit, Dock::CENTER_LEFT, 0.5));
    co_await step.heardWhile(canStrike, {PlayerGameControlsEvent::SELECTED, NuxEvent::UNIT_MOVED});
    if (const Piece prey = findPrey(step, unit)) {
        step.say("nux.turn3.attack", step.places->piece(prey, Dock::BOTTOM_CENTER, 0.5));
        step.complete("attack_selected_unit", true);
        co_await step.heardWhile(canStrike, {NuxEvent::ATTACKED});
    }
    step.hush();
    restrict.forceAttackAny = false;
    restrict.mustWaitToEndTurn = false;
    step.complete("attack_complete", true);
    step.send(NuxEvent::UPDATE);
    const bool isBusy = co_await step.heardWithin(
        6, {HudCardEvent::INSPECTED, NuxEvent::ANY_UNIT_MOVED, NuxEvent::UNIT_PLACED});
    if (isBusy || !step.isEarlierLesson(MATCH, 3) || step.otherNuxDisplayed()) co_return;
    co_await step.tell("nux.turn2.idle", step.places->middle());
}

Chain<> showSpeed(NuxCommand& step) {
    if (!step.get<TurnAnalysis>().isNoUnitActionTaken() || !step.isEarlierLesson(MATCH, 5))
        co_return;
    const auto card = step.places->findCard();
    if (!step.maySpeak() || !card) co_return;
    step.say("nux.moveSpeedCard", step.places->card(card, 0.5));
    step.complete("move_speed_dialog", true);
    co_await step.heard({HudCardEvent::INSPECTED});
    step.hush();
    co_await step.heard({NuxEvent::UNIT_PLACED});
    step.complete("move_speed_inspected", true);
    const Piece castle = step.enemyCastle();
    if (!step.places->isShown(castle)) co_return;
    step.say("nux.first.finishHim", step.places->piece(castle, Dock::CENTER_RIGHT, 0.5));
    step.complete("move_speed_placed", true);
    co_await step.touch();
}

Chain<> finish(NuxCommand& step) {
    constexpr std::int32_t LATE = 5;
    const auto* match = step.get<MatchModel>().matchData();
    if (!match || match->turnCount < LATE || !step.isEarlierLesson(MATCH)) co_return;
    if (!step.maySpeak()) co_return;
    const Piece castle = step.enemyCastle();
    const bool isPlayerTurn = step.get<TurnManager>().isPlayerTurn();
    if (!isPlayerTurn || !step.units(false).empty() || !step.places->isShown(castle)) co_return;
    step.say("nux.first.finishHim", step.places->piece(castle, Dock::CENTER_RIGHT, 0.5));
    step.complete("FirstMatchDestroyBase");
    co_await step.touch();
}

}  // namespace

std::vector<NuxStep> earlierFirstLesson() {
    return {
        {"NuxSelectUnit", &selectUnit, {NuxEvent::UNIT_PLACED}},
        {"NuxMoveUnit", &moveUnit, {NuxEvent::UNIT_CAN_MOVE}},
        {"NuxShowPlayableCard", &showCard, {NuxEvent::SHOW_FIRST_PLAY}, true},
        {"NuxSecondTurnIntro", &showNewCard, {NuxEvent::SHOW_FIRST_PLAY}},
        {"NuxMoveSpeedIntro", &showSpeed, {NuxEvent::SHOW_FIRST_PLAY}},
        {"NuxFirstMatchIntro", &greet, {NuxEvent::SHOW_FIRST_PLAY}},
        {"NuxSecondTurnUnitAct",
         &attack,
         {NuxEvent::SPELL_HUD_SHOW_FIRST_PLAY, NuxModel::STEP_COMPLETE,
          NuxEvent::SECOND_TURN_INTRO_COMPLETE, ActionEvent::DISPLAY_COMPLETE}},
        {"NuxSubmitButton", &endFirstTurn, {NuxEvent::SUBMIT_POPUP}},
        {"NuxSubmitButtonTurn2", &endSecondTurn, {NuxEvent::SUBMIT_POPUP}},
        {"NuxSubmitButtonTurn3", &endThirdTurn, {NuxEvent::SUBMIT_POPUP}},
        {"NuxFinishBase", &finish, {NuxEvent::GOLD_RESET_DISPLAY}},
    };
}

}  // namespace quill

#include "client/core/controls/CombatSelectedModel.h"
#include "client/core/controls/HudCardEvent.h"
#include "client/views/hand/CardsHudView.h"
#include "client/views/tutorial/ForcedMoves.h"
#include "client/views/tutorial/NuxSteps.h"
#include "rules/actions/ActionPlaybackEvent.h"
#include "rules/movement/Pathing.h"
#include "rules/show/PlayerGameControlsEvent.h"
#include "rules/turns/TurnEvent.h"
#include "rules/turns/TurnManager.h"
#include "rules/tutorial/NuxEvent.h"
#include "rules/tutorial/NuxModel.h"

namespace quill {

// The first match: play, move, end the turn, attack. Turns of the player are 1, 3, 5 ...

namespace {

constexpr Tile FIRST_PLACE{12, 12};
constexpr double PATIENCE = 5;  // seconds, until something is said once more

Chain<> greet(NuxCommand& step) {
    if (!step.isLesson(1, 1) || step.isDone("ShowGreetings")) co_return;
    step.say("nux.dialog.intro.jun2017", step.places->middle());
    co_await step.read();
    step.hush();
    step.complete("ShowGreetings");
    step.send(NuxEvent::SPELL_HUD_SHOW_FIRST_PLAY);
}

Chain<> showCard(NuxCommand& step) {
    if (step.isDone("ShowPlayableCard") || !step.isDone("ShowGreetings")) co_return;
    if (!step.isLesson(1, 1) || !step.isQuiet()) co_return;
    const auto hand = step.places->hand();
    const auto card = hand ? hand->findFirstCard() : nullptr;
    if (!card) co_return;
    NuxTarget target = step.places->card(card);
    target.lit.goals = {FIRST_PLACE};
    target.lit.hasTrail = true;
    step.say(step.isPC() ? "nux.showCard.pc" : "nux.showCard.drag.jun2017", target);
    co_await step.heard({HudCardEvent::INSPECTED});
}

Chain<> selectUnit(NuxCommand& step) {
    if (step.isDone("SelectUnit") || !step.isLesson(1, 1)) co_return;
    const bool isSelected = step.get<CombatSelectedModel>().selected() != nullptr;
    step.complete("ShowPlayableCard");
    step.complete("SelectUnit");
    const Piece unit = step.lastUnit(true);
    if (!isSelected && step.places->isShown(unit)) {
        step.say(step.isPC() ? "nux.select.pc.jun2017" : "nux.select.jun2017",
                 step.places->piece(unit, Dock::CENTER_LEFT, 0.4));
        step.pulse();
        co_await step.heard({PlayerGameControlsEvent::SELECTED, NuxEvent::UNIT_MOVED});
        step.hush();
    }
    step.send(NuxEvent::UNIT_CAN_MOVE);
}

Chain<> moveUnit(NuxCommand& step) {
    if (step.isDone("MoveUnit") || !step.isDone("SelectUnit") || !step.isLesson(1, 1)) co_return;
    step.complete("MoveUnit");
    while (!step.isDone("Track_MovedUnit") && step.isLesson(1, 1)) {
        const Piece unit = step.lastUnit(true);
        NuxTarget target = step.places->middle(0.7, 0.5);
        if (unit) {
            target.lit.pieces = {unit};
            target.lit.tiles = step.get<Pathing>().getValidMovement(unit).getTiles();
        }
        step.say("nux.move.freeform.jun2017", target);
        co_await step.touch();
        step.hush();
        co_await step.heardWithin(PATIENCE, {NuxEvent::UNIT_MOVED, TurnEvent::NEW_TURN});
    }
}

Chain<> endTurn(NuxCommand& step) {
    if (step.isDone("SubmitButton") || !step.isLesson(1, 1)) co_return;
    step.complete("SubmitButton");
    step.send(NuxEvent::UPDATE);
    step.say("nux.endTurn.jun2017", step.places->endTurn());
    step.pulse();
    co_await step.heard({TurnEvent::SUBMIT_CONFIRMED});
}

Chain<> showNewCard(NuxCommand& step) {
    if (step.isDone("SecondTurnIntro") || !step.isLesson(1, 3) || !step.isQuiet()) co_return;
    const auto hand = step.places->hand();
    const auto card = hand ? hand->findFirstCard() : nullptr;
    if (!card) co_return;
    step.say("nux.turn2.showCard.jun2017", step.places->card(card, 0.5));
    co_await step.heard({HudCardEvent::INSPECTED});
}

Chain<> attack(NuxCommand& step) {
    if (!step.isDone("SecondTurnIntro") || step.isDone("SecondTurnAct")) co_return;
    if (!step.isLesson(1, 3)) co_return;
    step.complete("SecondTurnAct");
    // Not the one who has only just come.
    const Piece fighter = findFighter(step), unit = fighter ? fighter : step.lastUnit(true);
    if (!unit) co_return;
    NuxTarget target = step.places->piece(unit, Dock::CENTER_LEFT, 0.5);
    for (const Piece& enemy : step.units(false)) target.lit.pieces.push_back(enemy);
    if (const Piece castle = step.enemyCastle()) target.lit.pieces.push_back(castle);
    step.say("nux.turn2.attack.jun2017", target);
    co_await step.touch();
}

Chain<> goOn(NuxCommand& step) {
    if (step.isDone("ThirdTurnIntro") || !step.isLesson(1, 5)) co_return;
    if (step.otherNuxDisplayed() || step.isPlayback()) co_return;
    step.complete("ThirdTurnIntro");
    NuxTarget target = step.places->middle();
    if (const Piece castle = step.enemyCastle()) target.lit.pieces = {castle};
    step.say("nux.turn3.reminder.jun2017", target);
    co_await step.touch();
}

Chain<> finish(NuxCommand& step) {
    if (step.isDone("FirstMatchDestroyBase") || !step.isLesson(1)) co_return;
    if (step.otherNuxDisplayed() || step.isPlayback()) co_return;
    const Piece castle = step.enemyCastle();
    const bool isPlayerTurn = step.get<TurnManager>().isPlayerTurn();
    if (!isPlayerTurn || !castle || !step.units(false).empty()) co_return;
    step.complete("FirstMatchDestroyBase");
    NuxTarget target = step.places->piece(castle, Dock::CENTER_RIGHT, 0.5);
    for (const Piece& unit : step.units(true)) target.lit.pieces.push_back(unit);
    step.say("nux.first.finishHim", target);
    co_await step.touch();
}

}  // namespace

std::vector<NuxStep> firstLesson() {
    return {
        {"NuxSelectUnitJun2017", &selectUnit, {NuxEvent::UNIT_PLACED}},
        {"NuxMoveUnitJun2017", &moveUnit, {NuxEvent::UNIT_CAN_MOVE}},
        {"NuxShowPlayableCardJun2017", &showCard, {NuxEvent::SHOW_FIRST_PLAY}, true},
        {"NuxSecondTurnIntroJun2017", &showNewCard, {NuxEvent::SHOW_FIRST_PLAY}, true},
        {"NuxThirdTurnIntroJun2017",
         &goOn,
         {NuxEvent::SHOW_FIRST_PLAY, ActionPlaybackEvent::UPDATE}},
        {"NuxFinishBaseJun2017", &finish, {NuxEvent::SHOW_FIRST_PLAY, ActionPlaybackEvent::UPDATE}},
        {"NuxFirstMatchIntroJun2017", &greet, {NuxEvent::SHOW_FIRST_PLAY}},
        {"NuxSecondTurnUnitActJun2017", &attack, {NuxModel::STEP_COMPLETE}},
        {"NuxSubmitButtonJun2017", &endTurn, {NuxEvent::SUBMIT_POPUP}},
    };
}

}  // namespace quill

#include "client/core/controls/CombatSelectedModel.h"
#include "client/core/controls/HudCardEvent.h"
#include "client/core/controls/TurnAnalysis.h"
#include "client/views/tutorial/ForcedMoves.h"
#include "client/views/tutorial/NuxSteps.h"
#include "rules/play/movement/Pathing.h"
#include "rules/play/show/PlayerGameControlsEvent.h"
#include "rules/play/turns/TurnManager.h"
#include "rules/play/tutorial/NuxEvent.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/ActionPlaybackEvent.h"
#include "rules/state/match/TurnEvent.h"

namespace quill {

// The first match: play, move, end the turn, attack. Turns of the player are 1, 3, 5 ...

namespace {

constexpr Tile FIRST_PLACE{12, 12};
constexpr double PATIENCE = 5;  // seconds, until something is said once more

Chain<> greet(NuxCommand& step) {
    if (!step.isLesson(1, 1) || step.isDone("ShowGreetings")) co_return;
    step.say(step.isPC() ? "nux.dialog.intro.pc.jun2017" : "nux.dialog.intro.jun2017",
             step.places->middle());
    co_await step.read();
    step.hush();
    step.complete("ShowGreetings");
    step.send(NuxEvent::SPELL_HUD_SHOW_FIRST_PLAY);
}

/// Until they have ended a first turn, players are led through it by what is left to do there. So
/// whoever comes back in its middle goes on where they were, and whoever gave up begins anew.
bool isFirstTurn(const NuxCommand& step) {
    return step.isLesson(1, 1) && step.isDone("ShowGreetings") &&
           !step.isDone("Track_SubmittedTurn");
}

bool canPlayCard(NuxCommand& step) { return step.get<TurnAnalysis>().canPlayCard(); }
bool canMove(NuxCommand& step) { return step.get<TurnAnalysis>().canUnitMove(); }

Chain<> showCard(NuxCommand& step) {
    if (!isFirstTurn(step) || !step.isQuiet() || !canPlayCard(step)) co_return;
    const auto card = step.places->findCard();
    if (!card) co_return;
    NuxTarget target = step.places->card(card);
    target.lit.goals = {FIRST_PLACE};
    target.lit.hasTrail = true;
    step.say(step.isPC() ? "nux.showCard.pc" : "nux.showCard.drag.jun2017", target);
    co_await step.heard({HudCardEvent::INSPECTED});
}

Chain<> selectUnit(NuxCommand& step) {
    if (!isFirstTurn(step) || !step.isQuiet() || canPlayCard(step) || !canMove(step)) co_return;
    const bool isSelected = step.get<CombatSelectedModel>().selected() != nullptr;
    step.complete("SelectUnit");
    const Piece unit = step.lastUnit(true);
    if (!isSelected && step.places->isShown(unit)) {
        step.say(step.isPC() ? "nux.select.pc.jun2017" : "nux.select.jun2017",
                 step.places->piece(unit, Dock::CENTER_LEFT, 0.4));
        step.pulse();
        // Who was drawn can't move any more by then, and needs no next hint.
        co_await step.heard({PlayerGameControlsEvent::SELECTED, NuxEvent::ANY_UNIT_MOVED});
        step.hush();
    }
    step.send(NuxEvent::UNIT_CAN_MOVE);
}

Chain<> moveUnit(NuxCommand& step) {
    if (!isFirstTurn(step)) co_return;
    step.complete("MoveUnit");
    while (isFirstTurn(step) && canMove(step)) {
        NuxTarget target = step.places->middle(0.7, 0.5);
        if (const Piece unit = step.lastUnit(true)) {
            target.lit.pieces = {unit};
            target.lit.tiles = step.get<Pathing>().getValidMovement(unit).getTiles();
        }
        co_await step.tell("nux.move.freeform.jun2017", target, {ActionEvent::QUEUE});
        step.hush();
        const std::vector<NuxTrigger> news{NuxEvent::UNIT_MOVED, TurnEvent::NEW_TURN};
        if (co_await step.heardWithin(PATIENCE, news)) co_return;
    }
}

Chain<> endTurn(NuxCommand& step) {
    if (!isFirstTurn(step) || step.get<TurnAnalysis>().leftToDo()) co_return;
    step.complete("SubmitButton");
    step.send(NuxEvent::UPDATE);
    step.say("nux.endTurn.jun2017", step.places->endTurn());
    step.pulse();
    co_await step.heard({TurnEvent::SUBMIT_CONFIRMED});
}

Chain<> showNewCard(NuxCommand& step) {
    if (step.isDone("SecondTurnIntro") || !step.isLesson(1, 3) || !step.isQuiet()) co_return;
    const auto card = step.places->findCard();
    if (!card) co_return;
    step.say("nux.turn2.showCard.jun2017", step.places->card(card, 0.5));
    co_await step.heard({HudCardEvent::INSPECTED});
}

Chain<> attack(NuxCommand& step) {
    if (step.isDone("SecondTurnAct") || !step.isLesson(1) || step.isLesson(1, 1)) co_return;
    if (!step.isQuiet() || (step.isLesson(1, 3) && canPlayCard(step))) co_return;
    // Not the one who has only just come, nor who has struck already.
    const Piece fighter = findFighter(step);
    if (!step.places->isShown(fighter)) co_return;
    step.complete("SecondTurnAct");
    NuxTarget target = step.places->piece(fighter, Dock::CENTER_LEFT, 0.5);
    for (const Piece& enemy : step.units(false)) target.lit.pieces.push_back(enemy);
    if (const Piece castle = step.enemyCastle()) target.lit.pieces.push_back(castle);
    co_await step.tell("nux.turn2.attack.jun2017", target, {ActionEvent::QUEUE});
}

Chain<> goOn(NuxCommand& step) {
    if (step.isDone("ThirdTurnIntro") || !step.isLesson(1, 5)) co_return;
    if (!step.maySpeak()) co_return;
    step.complete("ThirdTurnIntro");
    NuxTarget target = step.places->middle();
    target.lit.pieces = step.units(true);
    if (const Piece castle = step.enemyCastle()) target.lit.pieces.push_back(castle);
    co_await step.tell("nux.turn3.reminder.jun2017", target);
}

Chain<> finish(NuxCommand& step) {
    if (step.isDone("FirstMatchDestroyBase") || !step.isLesson(1)) co_return;
    if (!step.maySpeak()) co_return;
    const Piece castle = step.enemyCastle();
    const bool isPlayerTurn = step.get<TurnManager>().isPlayerTurn();
    if (!isPlayerTurn || !castle || !step.units(false).empty()) co_return;
    step.complete("FirstMatchDestroyBase");
    NuxTarget target = step.places->piece(castle, Dock::CENTER_RIGHT, 0.5);
    for (const Piece& unit : step.units(true)) target.lit.pieces.push_back(unit);
    co_await step.tell("nux.first.finishHim", target, {ActionEvent::QUEUE});
}

}  // namespace

std::vector<NuxStep> firstLesson() {
    return {
        {"NuxShowPlayableCardJun2017", &showCard, {NuxEvent::SHOW_FIRST_PLAY}, true},
        {"NuxSecondTurnIntroJun2017", &showNewCard, {NuxEvent::SHOW_FIRST_PLAY}, true},
        {"NuxSelectUnitJun2017", &selectUnit, {NuxEvent::SHOW_FIRST_PLAY}},
        {"NuxMoveUnitJun2017", &moveUnit, {NuxEvent::UNIT_CAN_MOVE}},
        {"NuxSecondTurnUnitActJun2017", &attack, {NuxEvent::SHOW_FIRST_PLAY}},
        {"NuxThirdTurnIntroJun2017",
         &goOn,
         {NuxEvent::SHOW_FIRST_PLAY, ActionPlaybackEvent::UPDATE}},
        {"NuxFinishBaseJun2017", &finish, {NuxEvent::SHOW_FIRST_PLAY, ActionPlaybackEvent::UPDATE}},
        {"NuxFirstMatchIntroJun2017", &greet, {NuxEvent::SHOW_FIRST_PLAY}},
        {"NuxSubmitButtonJun2017", &endTurn, {NuxEvent::SUBMIT_POPUP}},
    };
}

}  // namespace quill

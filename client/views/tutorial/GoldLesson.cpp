#include "client/core/controls/HudCardEvent.h"
#include "client/views/tutorial/NuxSteps.h"
#include "rules/play/tutorial/NuxEvent.h"
#include "rules/state/actions/ActionEvent.h"

namespace quill {

// The second match: cards cost gold, and there is more of it every turn.

namespace {

constexpr std::string_view FIRST_WISH = "shield_knight";
constexpr std::string_view POWERFUL = "griffon";

Chain<> explainGold(NuxCommand& step) {
    if (step.isDone("IntroPirateMatch") || !step.isLesson(2, 1) || step.isPlayback()) co_return;
    co_await step.tell("nux.startingGold.jun2017", step.places->gold());
    step.complete("IntroPirateMatch");
}

Chain<> showMoreGold(NuxCommand& step) {
    if (step.isDone("PirateGoldIncreased") || !step.isLesson(2, 3)) co_return;
    step.complete("PirateGoldIncreased");
    co_await step.tell("nux.startingGoldNextTurn.jun2017", step.places->gold());
    const auto card = step.places->findCard(FIRST_WISH);
    if (card) {
        step.say("nux.goldNotReplenish.jun2017", step.places->card(card));
        step.pulse();
        co_await step.answer({ActionEvent::DO});
    }
    step.complete("PiratePlayedUnit");
}

/// Once for each player, and gone with the next touch.
Chain<> speakOfGold(NuxCommand& step, std::int32_t turn, const char* key, const char* text) {
    if (step.isDone(key) || !step.isLesson(2, turn)) co_return;
    step.complete(key);
    co_await step.tell(text, step.places->gold());
}

Chain<> speakOfFourGold(NuxCommand& step) {
    return speakOfGold(step, 5, "PirateMatchGoldTurn3", "nux.startingGoldTurn3.jun2017");
}

Chain<> speakOfSpending(NuxCommand& step) {
    return speakOfGold(step, 7, "PirateMatchGoldTurn4", "nux.startingGoldTurn4.jun2017");
}

Chain<> showPowerfulUnit(NuxCommand& step) {
    if (step.isDone("PirateMatchExpensiveUnit") || !step.isLesson(2, 11)) co_return;
    step.complete("PirateMatchExpensiveUnit");
    const auto card = step.places->findCard(POWERFUL);
    if (!card) co_return;
    co_await step.tell("nux.goldPowerfulUnit", step.places->card(card), {ActionEvent::DO});
}

}  // namespace

std::vector<NuxStep> goldLesson() {
    return {
        {"NuxPirateMatchIntroJun2017",
         &explainGold,
         {HudCardEvent::INTRO_COMPLETE, NuxEvent::GOLD_RESET_DISPLAY}},
        {"NuxPirateGoldIncreasedJun2017", &showMoreGold, {NuxEvent::GOLD_RESET_DISPLAY}},
        {"NuxPirateGoldTurn3Jun2017", &speakOfFourGold, {NuxEvent::GOLD_RESET_DISPLAY}},
        {"NuxPirateGoldTurn4Jun2017", &speakOfSpending, {NuxEvent::GOLD_RESET_DISPLAY}},
        {"NuxPirateExpensiveUnitJun2017", &showPowerfulUnit, {NuxEvent::GOLD_RESET_DISPLAY}},
    };
}

}  // namespace quill

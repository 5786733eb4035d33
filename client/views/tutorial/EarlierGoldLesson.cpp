#include "client/core/controls/HudCardEvent.h"
#include "client/views/hand/CardsHudView.h"
#include "client/views/tutorial/NuxSteps.h"
#include "rules/play/tutorial/NuxEvent.h"

namespace quill {

// How gold was taught before.

namespace {

constexpr std::string_view MATCH = "2";

Chain<> explainGold(NuxCommand& step) {
    if (!step.isEarlierLesson(MATCH, 1)) co_return;
    co_await step.tell("nux.startingGold.3", step.places->middle());
    co_await step.tell("nux.startingGold.2", step.places->gold());
    const auto card = step.places->findCard();
    co_await step.tell("nux.startingGold.4",
                       card ? step.places->card(card) : step.places->middle());
    step.hush();
    step.send(NuxEvent::EVENT_COMPLETE);
    step.complete("pirate_intro_dialog", true);
}

Chain<> showMoreGold(NuxCommand& step) {
    if (!step.isEarlierLesson(MATCH, 3)) co_return;
    co_await step.tell("nux.startingGoldNextTurn", step.places->gold());
    NuxTarget cards = step.places->middle();
    if (const auto hand = step.places->hand()) cards.lit.parts = hand->playableCards();
    co_await step.tell("nux.goldNotReplenish", cards);
    step.complete("pirate_turn_2", true);
}

Chain<> speakOfSpending(NuxCommand& step) {
    if (!step.isEarlierLesson(MATCH, 5)) co_return;
    step.say("nux.startingGoldTurn3", step.places->gold());
    step.complete("pirate_turn_3");
    co_await step.tap();
}

Chain<> showPowerfulUnit(NuxCommand& step) {
    if (!step.isEarlierLesson(MATCH, 11)) co_return;
    const auto card = step.places->findCard("griffon");
    if (!card) co_return;
    step.say("nux.goldPowerfulUnit", step.places->card(card));
    step.complete("PirateMatchExpensiveUnit");
    co_await step.heard({HudCardEvent::INSPECTED, NuxTrigger::tap()});
}

}  // namespace

std::vector<NuxStep> earlierGoldLesson() {
    return {
        {"NuxPirateMatchIntro", &explainGold, {NuxEvent::GOLD_RESET_DISPLAY}},
        {"NuxPirateGoldIncreased", &showMoreGold, {NuxEvent::GOLD_RESET_DISPLAY}},
        {"NuxPirateGoldTurn3", &speakOfSpending, {NuxEvent::GOLD_RESET_DISPLAY}},
        {"NuxPirateExpensiveUnit", &showPowerfulUnit, {NuxEvent::GOLD_RESET_DISPLAY}},
    };
}

}  // namespace quill

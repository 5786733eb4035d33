#include "client/controller/StateEvent.h"
#include "client/controller/ViewController.h"
#include "client/core/match/MatchLoadingModel.h"
#include "client/core/matchmaking/StartRealTimeMatch.h"
#include "client/core/quests/UserQuestsModel.h"
#include "client/views/start/StartScreenView.h"
#include "client/views/tutorial/NuxSteps.h"
#include "rules/play/tutorial/NuxEvent.h"
#include "rules/play/tutorial/NuxModel.h"

namespace quill {

// On the way to the lessons, and from them to packs, quests and cards. The start screen has
// darkened all but the button of which is spoken.

namespace {

Chain<> startFirstMatch(NuxCommand& step) {
    step.complete(NuxModel::FIRST_MATCH);
    step.get<MatchLoadingModel>().isLoadingNuxMatch = true;
    step.get<StartRealTimeMatch>().startScenario({}, "nux_1_jun_2017");
    co_return;
}

/// Null unless it is shown.
std::shared_ptr<StartScreenView> startScreen(NuxCommand& step) {
    return step.get<ViewController>().findView<StartScreenView>();
}

void speakOf(NuxCommand& step, const char* text, const StartScreenView::Door& door, Dock quill) {
    NuxTarget target = step.places->part(door, quill);
    target.leavesLight = true;
    step.say(text, target);
}

Chain<> showPacks(NuxCommand& step) {
    const auto screen = startScreen(step);
    if (!screen) co_return;
    speakOf(step, "nux.openPacks.button", screen->openPacksButton, Dock::CENTER_RIGHT);
    step.pulse();
    co_await step.heard({StateEvent::SWITCH_STATE});
}

Chain<> showQuests(NuxCommand& step) {
    const auto screen = startScreen(step);
    if (!screen) co_return;
    speakOf(step, "nux.showQuests.button", screen->questsButton, Dock::CENTER_LEFT);
    step.pulse();
    co_await step.heard({NuxEvent::QUESTS_DRAWN, StateEvent::SWITCH_STATE});
    screen->onQuestsShown();
}

/// Whoever closes their quests for the first time is told where to play, however they found them.
Chain<> leadToPractice(NuxCommand& step) {
    constexpr const char* LED_ON = "Track_ShowBattlePopup";
    if (step.isDone(LED_ON)) co_return;
    step.complete(LED_ON);
    auto& nux = step.get<NuxModel>();
    const bool hasPracticeQuest = step.get<UserQuestsModel>().hasPracticeQuest();
    (hasPracticeQuest ? nux.showPractice : nux.showBattle) = true;
}

Chain<> showPractice(NuxCommand& step) {
    step.get<NuxModel>().showPractice = false;
    const auto screen = startScreen(step);
    if (!screen) co_return;
    speakOf(step, "nux.showPractice.button", screen->singlePlayerButton, Dock::CENTER_LEFT);
    co_await step.heard({NuxTrigger::touch(), StateEvent::SWITCH_STATE});
    screen->onPracticeShown();
}

Chain<> showMyCards(NuxCommand& step) {
    const auto screen = startScreen(step);
    if (!screen) co_return;
    speakOf(step, "nux.myCards.prompt", screen->cardsButton, Dock::BOTTOM_CENTER);
    co_await step.heard({NuxTrigger::tap(), StateEvent::SWITCH_STATE});
    screen->endMyCardsTutorial();
}

/// Out of the room where packs are opened. Whoever opens another one first needs no help.
Chain<> showWayBack(NuxCommand& step) {
    step.say("nux.backButton", step.places->corner());
    step.pulse();
    co_await step.heard({StateEvent::SWITCH_STATE, NuxModel::STEP_COMPLETE});
}

}  // namespace

std::vector<NuxStep> startPrompts() {
    return {
        {"NuxStartFirstMatch", &startFirstMatch, {NuxEvent::START_FIRST_MATCH}, true, true},
        // The start screen asks when they are due, and waits for each with all else darkened.
        {"NuxOpenPacks", &showPacks, {NuxEvent::SHOW_PACKS}, true},
        {"NuxOpenPacksBackButton", &showWayBack, {NuxEvent::SHOW_BACK_BUTTON}},
        {"NuxShowQuests", &showQuests, {NuxEvent::SHOW_QUESTS}, true},
        {"NuxLeadToPractice", &leadToPractice, {NuxEvent::QUESTS_DRAWN}, true},
        {"NuxShowPractice", &showPractice, {NuxEvent::SHOW_PRACTICE}, true},
        {"NuxPromptMyCards", &showMyCards, {NuxEvent::SHOW_MY_CARDS}, true},
    };
}

}  // namespace quill

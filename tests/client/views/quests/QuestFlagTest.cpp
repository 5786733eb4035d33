#include <gtest/gtest.h>

#include "client/controller/Layers.h"
#include "client/core/loading/DLCManager.h"
#include "client/core/quests/UserQuest.h"
#include "client/views/quests/QuestUpdatePopupController.h"
#include "rules/state/match/TurnEvent.h"
#include "tests/support/Hand.h"

namespace quill {
namespace {

TEST(QuestFlag, WaitsForTheEndOfTheTurnAndWhatTellsTheEndOfTheMatchForThat) {
    test::HandOnBoard match;
    const auto isShown = [&] { return match.get<MainView>().find<QuestUpdate>() != nullptr; };
    match.get<FastEventBus>().send(QuestEvent::PROGRESS, {"two_feathers", 2, 1, true});
    match.get<FastEventBus>().send(QuestEvent::PROGRESS, {"mind_the_step", 3, 1});
    match.advance(3);
    EXPECT_FALSE(isShown());
    match.match().setCurrentTurn("ben");
    match.get<FastEventBus>().send(TurnEvent::NEW_TURN);
    match.advance(1);
    EXPECT_TRUE(isShown());
    match.advance(5);
    EXPECT_FALSE(isShown());
    match.match().getBuilding("2")->setHealth(0);
    match.get<FastEventBus>().send(TurnEvent::NEW_TURN);
    match.advance(1);
    EXPECT_TRUE(isShown());
}

}  // namespace
}  // namespace quill

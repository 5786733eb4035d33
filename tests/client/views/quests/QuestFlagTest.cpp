#include <gtest/gtest.h>

#include "client/controller/Layers.h"
#include "client/core/loading/DLCManager.h"
#include "client/core/quests/UserQuest.h"
#include "client/views/quests/QuestUpdatePopupController.h"
#include "rules/state/match/TurnEvent.h"
#include "tests/support/Hand.h"

namespace quill {
namespace {

TEST(QuestFlag, WaitsForTheEndOfTheTurn) {
    test::HandOnBoard match;
    const auto isShown = [&] { return match.get<MainView>().find<QuestUpdate>() != nullptr; };
    wire::QuestUpdate quest;
    quest.name = "mind_the_step";
    quest.quantityComplete = 1;
    quest.quantity = 3;
    match.get<FastEventBus>().send(QuestEvent::PROGRESS, quest);
    match.advance(3);
    EXPECT_FALSE(isShown());
    match.match().setCurrentTurn("ben");
    match.get<FastEventBus>().send(TurnEvent::NEW_TURN);
    match.advance(1);
    EXPECT_TRUE(isShown());
}

}  // namespace
}  // namespace quill

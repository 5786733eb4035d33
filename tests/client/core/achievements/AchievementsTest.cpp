#include <gtest/gtest.h>

#include "client/core/achievements/AchievementProgress.h"
#include "tests/support/Client.h"

namespace quill {
namespace {

TEST(Achievements, WaitForThePlatformAndEndAtAHundred) {
    test::Client client;
    auto& progress = client.get<AchievementProgress>();
    std::string told;
    int questions = 0;
    client.listen(AchievementEvents::GET_ACHIEVES, [&] { ++questions; });
    client.listen(AchievementEvents::UPDATE_STATUS, [&](const AchievementUpdate& update) {
        told += update.achievement_id + " " + std::to_string(int(update.completion)) + "/" +
                std::to_string(update.steps) + " ";
    });
    progress.craftedCard(1);
    EXPECT_EQ(told, "");
    EXPECT_EQ(questions, 1);
    client.send(AchievementEvents::GET_ACHIEVES_RESPONSE,
                {.success = true, .response = {{"craft_card", 100}, {"craft_10_card", 98}}});
    EXPECT_EQ(told, "craft_10_card 100/10 craft_50_card 2/1 ");
    told.clear();
    progress.craftedCard(1);
    EXPECT_EQ(told, "craft_50_card 4/2 ");
    client.advance(301);
    progress.disenchantedCard(1);
    EXPECT_EQ(questions, 2) << "what is known gets old";
}

}  // namespace
}  // namespace quill

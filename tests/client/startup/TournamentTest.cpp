#include <gtest/gtest.h>

#include "client/controller/Layers.h"
#include "tests/support/Player.h"

namespace quill {
namespace {

TEST(TournamentOnScreen, PromisesWhatTheEventOfTheseDaysBrings) {
    constexpr std::int64_t FORTNIGHT = 14LL * 24 * 3600 * 1000;
    const auto event = [](const char* from, const char* to, int wins, const char* castle) {
        return json::object{{"name", castle},
                            {"starts", from},
                            {"ends", to},
                            {"tournamentMode", "draft"},
                            {"gamesNeededForReward", wins},
                            {"castleReward", castle}};
    };
    auto content = test::gameContent();
    content["TournamentEvent"] = json::array{event("2023/11/1", "2023/11/20", 6, "book"),
                                             event("2023/11/20", "2024/1/1", 5, "vikings")};
    test::Player player;
    player.server.packVersion("v3", platform::writeJson(content));
    player.server.start();
    player.advance(10);
    player.go(States::DRAFT_MAIN);
    const auto promises = [&](const char* words) {
        return test::shows(player.get<MainView>(), words);
    };
    EXPECT_TRUE(promises("Win 6 matches, and this is yours!"));
    EXPECT_TRUE(promises("The Overdue Keep"));
    player.clock.setWallTime(player.clock.wallTime() + FORTNIGHT);
    player.server.start();
    player.advance(10);
    EXPECT_TRUE(promises("Win 5 matches, and this is yours!"));
    EXPECT_TRUE(promises("Dragon-Head Hall"));
    EXPECT_FALSE(promises("The Overdue Keep"));
}

}  // namespace
}  // namespace quill

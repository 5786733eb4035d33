/*
 * Checks the countdown for choosing the starting hand, fed by messages through the SocketService.
 * The model has no value to give until a message names the match being played.
 */
#include <gtest/gtest.h>

#include "client/core/match/StartingPicks.h"
#include "client/framework/sockets/SocketService.h"
#include "tests/support/Match.h"

namespace quill {
namespace {

TEST(StartingHandPicksModel, CountsOnlyForTheMatchThatStartedTheClock) {
    test::MatchClient client;
    const auto& time = client.get<StartingHandPicksModel>();
    const auto start = [&](const char* match, std::int32_t seconds) {
        const json::object message{{"matchId", match}, {"turnExpiresIn", seconds}};
        client.get<SocketService>().deliver("game", "startPicksBeginTimer",
                                            std::make_shared<json::object>(message));
    };
    start("another", 5);
    EXPECT_FALSE(time.secondsRemaining());
    start("m1", 20);
    client.advance(1.5);
    // 18.5 seconds are left, which count as 19.
    EXPECT_EQ(time.secondsRemaining(), 19);
    client.advance(20);
    // A clock that has run out still has a value, 0 or less; the change to another match is what
    // empties it.
    EXPECT_LE(*time.secondsRemaining(), 0);

    json::object next = test::matchRecord(), state = test::matchState();
    next["_id"] = state["_id"] = "m2";
    client.play(state, next);
    EXPECT_FALSE(time.secondsRemaining()) << "its players have only begun to choose";
}

}  // namespace
}  // namespace quill

#include <gtest/gtest.h>

#include <fstream>

#include "client/controller/Layers.h"
#include "client/controller/MenuEvent.h"
#include "client/controller/WindowEvent.h"
#include "client/core/match/MatchActivity.h"
#include "client/core/match/StartingPicks.h"
#include "client/core/matchmaking/StartRealTimeMatch.h"
#include "client/framework/sockets/SocketService.h"
#include "rules/play/turns/SubmitTurn.h"
#include "tests/support/Player.h"

namespace quill {
namespace {

class MatchEnd : public testing::Test, protected test::Player {
protected:
    /// Until the player has ended their first turn and has the next one.
    void beginMatch() {
        get<StartRealTimeMatch>().practiceMode("gutter_crew", "");
        advance(4);
        get<RemoteSendStartingPicks>().send({0, 0, 0});
        for (int turn = 0; turn < 2; ++turn) {
            for (int i = 0; i < 60 && !get<MatchActivity>().mayEndTurn(); ++i) advance(0.5);
            ASSERT_TRUE(get<MatchActivity>().mayEndTurn());
            if (turn == 0) get<SubmitTurn>().submit();
            advance(1);
        }
    }
    void giveUp() { get<FastEventBus>().send(MenuEvent::SURRENDER_CONFIRMED); }
    std::vector<std::string> windows() { return get<WindowView>().getAll(); }
};

TEST_F(MatchEnd, IsSeenOnceAlthoughTheServerWasAway) {
    const struct {
        const char* name;
        bool isServerNew;
        double secondsAway;
    } rows[] = {{"a server that begins anew", true, 5}, {"a long break of the line", false, 30}};
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        beginMatch();
        if (row.isServerNew) server.stop();
        network.plugIn(false);
        network.cutAll();
        giveUp();
        advance(row.secondsAway);
        if (row.isServerNew) server.start();
        network.plugIn(true);
        advance(12);
        EXPECT_EQ(windows(), std::vector<std::string>{Windows::END_OF_GAME});
        tap({20, 620});
        advance(10);
        EXPECT_EQ(state(), States::NEW_GAME_MULTIPLAYER);
    }
}

TEST_F(MatchEnd, IsSeenBeforeAllGiftsAlsoOnTheNextEvening) {
    std::ofstream(folder.path / "codes.json") << R"([{"code": "HARE", "reward": ["shards,100"]}])";
    beginMatch();
    const json::object request = {{"code", "HARE"}, {"steamId", nullptr}};
    get<SocketService>().send(ServerName::META_GAME_SERVER, "redeemPromoCode",
                              std::make_shared<json::object>(request));
    giveUp();
    for (int i = 0; i < 100 && !get<MatchActivity>().isOver(); ++i) advance(0.1);
    advance(1);  // while the castle falls
    reopen();
    advance(3);
    tap({568, 300});
    advance(5);
    EXPECT_EQ(windows(), std::vector<std::string>{Windows::END_OF_GAME});
    tap({20, 620});
    advance(2);
    EXPECT_EQ(windows(), std::vector<std::string>{Windows::SHARDS_EARNED});
}

}  // namespace
}  // namespace quill

#include <gtest/gtest.h>

#include "client/controller/MenuEvent.h"
#include "client/controller/WindowController.h"
#include "client/core/match/MatchActivity.h"
#include "client/core/match/StartingPicks.h"
#include "client/core/matchmaking/StartRealTimeMatch.h"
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
    bool isResultShown() { return get<WindowController>().isShown(Windows::END_OF_GAME); }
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
        EXPECT_TRUE(isResultShown());
        tap({20, 620});
        advance(10);
        EXPECT_EQ(state(), States::NEW_GAME_MULTIPLAYER);
    }
}

}  // namespace
}  // namespace quill

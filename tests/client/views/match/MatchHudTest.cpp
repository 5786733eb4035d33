#include <gtest/gtest.h>

#include <cmath>

#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/ViewController.h"
#include "client/controller/WindowController.h"
#include "client/core/board/GetTileDisplayPoint.h"
#include "client/core/board/ObjectView.h"
#include "client/core/controls/SpellInterfaceModel.h"
#include "client/core/match/MatchResultEvent.h"
#include "client/framework/display/UIScaling.h"
#include "client/framework/sockets/SocketService.h"
#include "client/views/match/ConnectionViews.h"
#include "client/views/match/GameView.h"
#include "client/views/match/HudBottom.h"
#include "client/views/match/HudUpperCorners.h"
#include "client/views/sides/HudSide.h"
#include "rules/play/show/GoldFeedback.h"
#include "rules/play/turns/VictoryEvent.h"
#include "rules/play/turns/VictoryManager.h"
#include "rules/state/actions/ActionPlaybackEvent.h"
#include "rules/state/actions/PlaybackStateModel.h"
#include "rules/state/actions/TurnActions.h"
#include "rules/state/match/ActionQueue.h"
#include "rules/state/match/MatchState.h"
#include "rules/state/match/TurnEvent.h"
#include "tests/support/Board.h"

namespace quill {
class ConfirmSurrenderView;
}  // namespace quill

namespace quill {
namespace {

/// The screen of a match in which Ann, on side 1, has the turn.
struct MatchHud : testing::Test {
    MatchHud() {
        board.get<FastEventBus>().send(StateEvent::SWITCH_STATE, {States::GAME});
        board.advance(2);
    }

    GameView& screen() { return *board.get<ViewController>().findView<GameView>(); }
    platform::DisplayObject& endTurn() {
        return *screen().find<HudBottomRightV2>()->children().front();
    }

    test::Board board;
};

TEST_F(MatchHud, LetsThePlayerEndOnlyATurnThatIsTheirs) {
    auto& match = board.match();
    auto& playback = board.get<PlaybackStateModel>();
    const auto ending = std::make_shared<EndTurnAction>();
    const struct {
        const char* name;
        std::function<void()> begin;
        std::function<void()> end;
    } rows[] = {
        {"the other player's turn", [&] { match.setCurrentTurn("ben"); },
         [&] { match.setCurrentTurn("ann"); }},
        {"the starting hands", [&] { match.current()->gameState = MatchState::MULLIGAN; },
         [&] { match.current()->gameState = MatchState::MAIN; }},
        {"the steps of the turn", [&] { playback.setPlaying(true); },
         [&] { playback.setPlaying(false); }},
        {"it ends already", [&] { board.get<ActionQueue>().add(ending); },
         [&] { board.get<ActionQueue>().remove(ending); }},
    };
    EXPECT_TRUE(endTurn().touchable());
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        row.begin();
        board.get<FastEventBus>().send(TurnEvent::NEW_TURN);
        EXPECT_FALSE(endTurn().touchable());
        row.end();
        board.get<FastEventBus>().send(TurnEvent::NEW_TURN);
        EXPECT_TRUE(endTurn().touchable());
    }
}

TEST_F(MatchHud, ShowsThePlayerHereOnTheLeft) {
    EXPECT_EQ(screen().find<HudCenterLeftV2>()->player(), "ann");
    board.get<Auth>().saveId("ben");
    board.get<FastEventBus>().send(StateEvent::RELOAD);
    board.advance(2);
    EXPECT_EQ(screen().find<HudCenterLeftV2>()->player(), "ben");
    EXPECT_EQ(screen().find<HudCenterRightV2>()->player(), "ann");
}

TEST_F(MatchHud, PiecesStandOnTheirTilesInAWindowOfAnySize) {
    const Piece squire = board.unit("squire", "ann", 15, 12);
    board.advance(1);
    const auto offTile = [&] {
        const auto there = board.get<ObjectView>().find(squire->id())->point();
        const auto tile = board.get<GetTileDisplayPoint>().getTilePoint(squire->tile());
        return std::hypot(there.x - tile.x, there.y - tile.y);
    };
    ASSERT_LT(offTile(), 1);
    board.application.stage().resizeWindow(1920, 1080);
    board.advance(1);
    ASSERT_GT(board.get<UIScaling>().scaleX(), 1.5);
    EXPECT_LT(offTile(), 1);
}

TEST_F(MatchHud, ClosesItsMenuForACardThatIsTakenUp) {
    auto& menu = *screen().find<HudUpperLeftV2>();
    menu.toggleMenu();
    board.get<FastEventBus>().send(CARD_SELECTION_UPDATE);
    EXPECT_TRUE(menu.isMenuOpen()) << "one was put back";
    board.get<SpellInterfaceModel>().setPlayingSpell(std::make_shared<PlayerSpell>());
    board.get<FastEventBus>().send(CARD_SELECTION_UPDATE);
    EXPECT_FALSE(menu.isMenuOpen());
}

TEST_F(MatchHud, NobodyIsAskedWhetherToGiveUpAMatchThatIsOver) {
    auto& windows = board.get<WindowController>();
    windows.showWindow<ConfirmSurrenderView>();
    board.advance(1);
    board.get<FastEventBus>().send(VictoryEvent::FINALIZED);
    EXPECT_FALSE(windows.isShown("ConfirmSurrenderView"));
}

TEST_F(MatchHud, TellsThatTheServerIsAwayOrOwesTheResultUnlessItIsSoonBack) {
    const auto isTold = [&] {
        return screen().find<LostServerView>()->children().front()->visible();
    };
    EXPECT_FALSE(isTold());
    board.advance(2);
    EXPECT_TRUE(isTold());
    board.get<SocketService>().endAllConnections();  // nobody waits for it any more
    board.advance(1);
    EXPECT_FALSE(isTold());
    board.match().getBuilding("2")->setHealth(0);
    board.get<VictoryManager>().show();
    board.advance(2);
    EXPECT_FALSE(isTold());
    board.advance(2);
    EXPECT_TRUE(isTold());
    board.match().current()->isRedeemed = true;
    board.get<FastEventBus>().send(MatchResultEvent::REDEEMED);
    EXPECT_FALSE(isTold()) << "it would shine through the result";
}

TEST_F(MatchHud, PaysCoinByCoinAndTellsTheEndOnce) {
    int coins = 0, ends = 0;
    const auto fly = [&] {
        board.get<GoldFeedback>().play(
            {.owner = "ann", .amount = 3}, [&] { ++coins; }, [&] { ++ends; });
    };
    fly();
    board.advance(0.6);
    EXPECT_EQ(coins, 1);
    board.advance(1);
    EXPECT_EQ(coins, 3);
    EXPECT_EQ(ends, 1);
    fly();
    board.get<FastEventBus>().send(ActionPlaybackEvent::CANCEL);
    board.advance(2);
    EXPECT_EQ(coins, 3) << "who is told of the end pays the rest";
    EXPECT_EQ(ends, 2);
}

}  // namespace
}  // namespace quill

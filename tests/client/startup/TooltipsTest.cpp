#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/ViewController.h"
#include "client/core/board/GetTileDisplayPoint.h"
#include "client/views/match/GameView.h"
#include "client/views/match/TooltipView.h"
#include "client/views/tooltips/HelperBox.h"
#include "client/views/tooltips/StatusView.h"
#include "rules/play/turns/VictoryEvent.h"
#include "rules/state/pieces/EffectsModel.h"
#include "tests/support/Board.h"

namespace quill {
namespace {

/// Ann's finger on the screen of a match.
class Tooltips : public testing::Test {
protected:
    Tooltips() {
        archer = board.unit("archer", "ann", 14, 12);
        squire = board.unit("squire", "ben", 17, 12);
        board.get<FastEventBus>().send(StateEvent::SWITCH_STATE, {States::GAME});
        board.advance(2);
    }
    void send(const Event<platform::Pointer>& event, Tile tile) {
        const platform::Point place = board.get<WorldDisplay>().getScreenPoint(
            board.get<GetTileDisplayPoint>().getTileRealPoint(tile));
        board.application.stage().send(event, {place.x, place.y, true});
        board.frame();
    }
    void press(Tile tile, double seconds) {
        send(platform::StageEvent::POINTER_DOWN, tile);
        board.advance(seconds);
    }
    void slide(Tile tile) {
        send(platform::StageEvent::POINTER_MOVED, tile);
        board.advance(0.2);
    }
    void lift(Tile tile) {
        send(platform::StageEvent::POINTER_UP, tile);
        board.advance(0.2);
    }
    /// The name of the card, or nothing.
    std::string shown() {
        const auto screen = board.get<ViewController>().findView<GameView>();
        const auto& card = screen->find<TooltipView>()->getTooltipCard();
        return card && card->visible() ? card->spellName : "";
    }

    test::Board board;
    Piece archer, squire;
};

TEST_F(Tooltips, OpenUnderAFingerThatRestsAndCloseWithATap) {
    press(archer->tile(), 0.4);
    lift(archer->tile());
    EXPECT_EQ(shown(), "");
    press(archer->tile(), 0.6);
    EXPECT_EQ(shown(), "archer");
    lift(archer->tile());
    EXPECT_EQ(shown(), "archer");
    press({16, 14}, 0.35);
    lift({16, 14});
    EXPECT_EQ(shown(), "archer") << "that was no tap";
    press({16, 14}, 0.1);
    lift({16, 14});
    EXPECT_EQ(shown(), "");
    press(archer->tile(), 0.6);
    board.get<FastEventBus>().send(VictoryEvent::FINALIZED);
    board.advance(0.2);
    EXPECT_EQ(shown(), "") << "the result comes";
}

TEST_F(Tooltips, FollowTheFingerOnceTheyAreOpen) {
    press(archer->tile(), 0.3);
    slide(squire->tile());
    board.advance(1);
    EXPECT_EQ(shown(), "") << "it didn't rest";
    lift({16, 14});
    press(archer->tile(), 0.6);
    slide(squire->tile());
    EXPECT_EQ(shown(), "squire");
    slide({16, 14});
    EXPECT_EQ(shown(), "");
    slide(archer->tile());
    EXPECT_EQ(shown(), "archer");
}

TEST_F(Tooltips, ExplainACardAlsoBesideWhatItsPieceSuffers) {
    const Piece goat = board.unit("goat_drummer", "ann", 15, 13);
    goat->addEffect(board.get<EffectsModel>().get("ink_stain", "1"), 2);
    press(goat->tile(), 0.8);
    const auto view = board.get<ViewController>().findView<GameView>()->find<TooltipView>();
    const auto help = view->find<HelperBox>();
    const auto panel = view->find<StatusView>();
    ASSERT_TRUE(help->visible() && panel->visible());
    const auto above = panel->boundsIn(nullptr);
    EXPECT_GT(help->boundsIn(nullptr).y, above.y + above.height);
}

TEST_F(Tooltips, TellWhatAnEffectAddsUpTo) {
    const Effect* const stain = board.get<EffectsModel>().get("ink_stain", "1");
    squire->addEffect(stain, 2);
    auto& texts = board.get<TooltipTexts>();
    EXPECT_THAT(texts.effect(squire, *stain), testing::HasSubstr("2 damage"));
    EXPECT_EQ(texts.countEffect(squire, *stain), 1);
}

TEST_F(Tooltips, LetOnlyThoseWhoCanAttackWaitForTheirTurn) {
    const Effect* const wait = board.get<EffectsModel>().get("summon_sick_attack", "1");
    const Piece hall = board.building("mead_hall", "ann", 13, 11);
    for (const Piece& piece : {squire, hall}) {
        piece->addEffect(wait, 1);
        EXPECT_EQ(board.get<TooltipTexts>().countEffect(piece, *wait), piece == squire ? 1 : 0);
    }
}

}  // namespace
}  // namespace quill

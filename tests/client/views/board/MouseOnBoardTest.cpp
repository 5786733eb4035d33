#include <gtest/gtest.h>

#include "client/core/board/GetTileDisplayPoint.h"
#include "client/core/board/ObjectView.h"
#include "client/views/board/PointerFeedback.h"
#include "client/views/hand/HudMouseCardController.h"
#include "rules/state/actions/PlayerChoice.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "tests/support/Hand.h"

namespace quill {
namespace {

constexpr double FACE = 60;  // above the feet

platform::Point pointOn(test::HandOnBoard& match, Tile tile, double above) {
    const platform::Point point = match.get<WorldDisplay>().getScreenPoint(
        match.get<GetTileDisplayPoint>().getTileRealPoint(tile));
    return {point.x, point.y - above};
}

class MouseOnBoardTest : public testing::Test {
protected:
    platform::Point on(Tile tile, double above = 0) { return pointOn(match_, tile, above); }
    void click(platform::Point place) {
        match_.press(place);
        match_.frame();
        match_.release(place);
        match_.advance(0.3);
    }

    test::HandOnBoard match_{test::matchRecord(), test::matchState(), OS_PC};
};

TEST_F(MouseOnBoardTest, AFaceMeansItsPieceUnlessTheTileBehindItOffersSomething) {
    constexpr double SKY = 140;
    const Piece knight = match_.unit("shield_knight", "ann", 15, 12);
    const Piece archer = match_.unit("archer", "ann", 14, 11);
    match_.advance(1);
    const auto& selected = match_.get<PlayerChoice>().selected;
    click(on(knight->tile(), SKY));
    EXPECT_EQ(selected, nullptr);
    for (int half = 0; half < 2; ++half) click(on(knight->tile(), FACE));
    EXPECT_EQ(selected, knight);
    EXPECT_EQ(knight->tile(), (Tile{15, 12})) << "a double click means one thing";
    click(on(archer->tile()));
    EXPECT_EQ(selected, archer);
    click(on(knight->tile(), FACE));
    match_.advance(3);
    EXPECT_EQ(archer->tile(), (Tile{15, 11}));
}

TEST_F(MouseOnBoardTest, TheTowersOfACastleInReachMeanItAndNotTheWayBehindIt) {
    constexpr double TOWER = 90;
    const Piece castle = match_.get<GetMainBase>().findByOwner("ben");
    const Piece knight = match_.unit("shield_knight", "ann", 19, 12);
    const std::int32_t health = castle->health();
    match_.advance(1);
    click(on(knight->tile()));
    match_.hover(on(castle->tile(), TOWER));
    match_.advance(0.3);
    EXPECT_TRUE(match_.get<MouseoverTilesFeedback>().tiles().getFast(castle->x(), castle->y()));
    click(on(castle->tile(), TOWER));
    match_.advance(3);
    EXPECT_LT(castle->health(), health);
    EXPECT_EQ(knight->tile(), (Tile{19, 12}));
}

TEST_F(MouseOnBoardTest, WhoHidesThePieceUnderTheMouseStepsBack) {
    const Piece squire = match_.unit("squire", "ann", 15, 11);
    const Piece giant = match_.unit("bell_giant", "ben", 15, 12);
    const Piece beside = match_.unit("bell_giant", "ben", 16, 12);
    match_.advance(1);
    const auto opacity = [&](const Piece& piece) {
        return match_.get<ObjectView>().find(piece->id())->alpha();
    };
    match_.hover(on(squire->tile()));
    match_.advance(0.5);
    EXPECT_LT(opacity(giant), 0.5);
    EXPECT_EQ(opacity(squire), 1);
    EXPECT_EQ(opacity(beside), 1);
    match_.hover(on(giant->tile()));
    match_.advance(0.5);
    EXPECT_EQ(opacity(giant), 1);
}

TEST_F(MouseOnBoardTest, ShowsWhoWouldLandAndGivesTheCardBackFarFromThere) {
    const auto landing = [&] { return match_.get<ObjectView>().find("landingFigure"); };
    const CardPlace card = match_.hand->getStartingHandDisplayData(3)[1];
    const auto takeTo = [&](Tile tile) {
        click({card.x, card.y});
        match_.hover(on(tile));
        match_.advance(0.3);
    };
    takeTo({17, 12});
    EXPECT_EQ(landing(), nullptr);
    click(on({17, 12}));
    EXPECT_FALSE(match_.get<HudMouseCardController>().hasDraggingCard());
    EXPECT_EQ(match_.match().getUnits().size(), 0U);
    takeTo({14, 13});
    ASSERT_TRUE(landing());
    const platform::Point shown = landing()->point();
    click(on({14, 13}));
    match_.advance(3);
    ASSERT_EQ(match_.match().getUnits().size(), 1U);
    const Piece arrived = match_.match().getUnits().front();
    EXPECT_EQ(arrived->tile(), (Tile{13, 13}));
    EXPECT_EQ(match_.get<ObjectView>().find(arrived->id())->point(), shown);
    EXPECT_EQ(landing(), nullptr);
}

TEST_F(MouseOnBoardTest, ADoubleClickTakesACardUpOrPlaysIt) {
    const CardPlace card = match_.hand->getStartingHandDisplayData(3)[1];
    match_.hover({card.x, card.y});
    match_.advance(0.3);
    for (int half = 0; half < 2; ++half) click({card.x, card.y});
    EXPECT_TRUE(match_.get<HudMouseCardController>().hasDraggingCard());
    for (int half = 0; half < 2; ++half) click(on({14, 13}));
    match_.advance(3);
    EXPECT_EQ(match_.match().getUnits().size(), 1U);
}

// Whoever has clicked on a card first, by a slip, draws it to the board all the same.
TEST_F(MouseOnBoardTest, ACardThatIsDrawnSoonAfterAClickIsPlayed) {
    const CardPlace card = match_.hand->getStartingHandDisplayData(3)[1];
    match_.hover({card.x, card.y});
    match_.advance(0.3);
    click({card.x, card.y});
    match_.drag({card.x, card.y}, on({14, 13}));
    match_.advance(3);
    EXPECT_EQ(match_.match().getUnits().size(), 1U);
}

TEST_F(MouseOnBoardTest, TakesNoCardUpByAClickThatWasMeantForAWindow) {
    const CardPlace card = match_.hand->getStartingHandDisplayData(3)[1];
    for (const bool isMeant : {false, true}) {
        match_.hover({card.x, card.y});
        match_.advance(0.3);
        match_.application.stage().send(
            platform::StageEvent::POINTER_DOWN,
            {.x = card.x, .y = card.y, .pressed = true, .defaultPrevented = !isMeant});
        match_.release({card.x, card.y});
        match_.advance(0.7);  // or the next click is the second half of this one
        EXPECT_EQ(match_.get<HudMouseCardController>().hasDraggingCard(), isMeant);
    }
}

// There a tap would mean the tile behind it.
TEST(FingerOnBoard, DrawsTheSelectedPieceByItsFaceToo) {
    test::HandOnBoard match;
    const Piece knight = match.unit("shield_knight", "ann", 15, 12);
    match.advance(1);
    const auto face = [&](Tile tile) { return pointOn(match, tile, FACE); };
    for (const double seconds : {0.1, 0.7}) {
        match.press(face({15, 12}));
        match.advance(seconds);
        match.release(face({15, 12}));
        match.advance(1);
        ASSERT_EQ(match.get<PlayerChoice>().selected, knight);
    }
    EXPECT_EQ(knight->tile(), (Tile{15, 12})) << "a finger that rests there reads";
    match.drag(face({15, 12}), face({16, 13}));
    match.advance(3);
    EXPECT_EQ(knight->tile(), (Tile{16, 12}));
}

}  // namespace
}  // namespace quill

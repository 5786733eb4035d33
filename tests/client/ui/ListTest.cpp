/*
 * Drives lists of letters on a blank screen and checks their layout, their reuse of items, their
 * touches and their scrolling. The fixture writes a log: a plain letter for an item drawn, a
 * letter with a stroke for one updated, an exclamation mark before a letter selected. Tests make a
 * list, show rows, then send touches or let time pass, and compare the log or the scroll position.
 * The list's corner lies at the upper left of the stage, so stage points and list points agree
 * while nothing is scrolled.
 */
#include <gtest/gtest.h>

#include "client/controller/DialogPopupController.h"
#include "client/ui/list/IPoolable.h"
#include "client/ui/list/List.h"
#include "tests/client/ui/Screen.h"

namespace quill {
namespace {

constexpr double WIDTH = 100;
constexpr double HEIGHT = 50;

/// Lists of letters, which tell what became of their items.
struct Lists : testing::Test {
    test::Screen screen;
    std::string log;
    List<char> list;

    // The key of a row is its letter, so a letter found in both the old and the new rows keeps its
    // item. Without other sizes the list shows 300 by 200, which is four rows of 50.
    void make(ListLayout layout, double width = 300, double height = 200) {
        const auto draw = [this](char letter) {
            log += letter;
            const auto item = std::make_shared<platform::Quad>(WIDTH, HEIGHT, 0);
            item->setName(std::string(1, letter));
            return item;
        };
        const auto update = [this](platform::DisplayObject& item, char) {
            // The item's own name is logged, not the new row's letter, so the log tells which item
            // was used again.
            log += item.name() + "'";
        };
        list =
            screen.view->addList<char>(-568, -320, width, height, layout,
                                       {.key = [](char letter) { return std::string(1, letter); },
                                        .draw = draw,
                                        .update = update});
        list.onSelect([this](char letter) { log += std::string("!") + letter; });
    }
    void show(std::string_view letters) { list.setRows({letters.begin(), letters.end()}); }
    // Hands out the log and empties it, so each check sees just what happened since the last one.
    std::string told() { return std::exchange(log, {}); }
    /// Where the item's upper left corner is seen, in design units of the list.
    platform::Point place(int row) {
        const auto& item = *list->getItemAt(row);
        return list->stageToLocal(item.localToStage({0, 0}));
    }
    // Moves the finger in equal steps, one a frame at 60 frames a second: -120 in 0.1 seconds
    // makes six steps of -20. The speed of these steps is what the list coasts on with after the
    // release.
    void drag(double way, double seconds) {
        screen.press({50, 150});
        // Rounded, since a product such as 10 / 60.0 * 60 may fall just short of 10 and would lose
        // a frame.
        const int frames = static_cast<int>(std::round(seconds * 60));
        for (int i = 1; i <= frames; ++i) {
            screen.moveTo({50, 150 + way * i / frames});
            screen.client.advance(1.0 / 60);
        }
        screen.release({50, 150 + way});
    }
};

TEST_F(Lists, PutItemsIntoTheirCells) {
    // Rows count from 0. With three columns row 4 is the second of the second line, at 100, 50.
    // With two rows to a column row 5 is the lower one of the third column, at 200, 50. As many as
    // fit means 200 / 50 = 4, so row 4 begins the second column. Centred, two columns leave 300 -
    // 200 = 100, half of it on the left.
    const struct {
        const char* name;
        ListLayout layout;
        int row;
        platform::Point place;
    } rows[] = {
        {"one below the other", {}, 2, {0, 100}},
        {"three in a row", {.columns = 3}, 4, {100, 50}},
        {"the last line isn't full", {.columns = 3}, 6, {0, 100}},
        {"with gaps", {.columns = 2, .gapX = 10, .gapY = 5}, 3, {115, 55}},
        {"column by column", {.rows = 2}, 5, {200, 50}},
        {"as many as fit", {.rows = ListLayout::AS_MANY_AS_FIT}, 4, {100, 0}},
        {"in the middle", {.columns = 2, .centerH = true}, 0, {50, 0}},
        {"in cells of another size", {.cellHeight = 80}, 1, {0, 80}},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        make(row.layout);
        show("abcdefg");
        EXPECT_NEAR(place(row.row).x, row.place.x, 0.6);
        EXPECT_NEAR(place(row.row).y, row.place.y, 0.6);
    }
}

TEST_F(Lists, KeepTheItemsOfRowsThatStay) {
    make({});
    show("abc");
    EXPECT_EQ(told(), "abc");
    const auto gone = list->getItemAt(0);
    const auto kept = list->getItemAt(1);
    show("bcd");
    // The items of b and c stay and are updated, d is drawn, and a is disposed of. The item of b
    // moves up from row 1 to row 0.
    EXPECT_EQ(told(), "b'c'd");
    EXPECT_EQ(list->getItemAt(0), kept);
    EXPECT_TRUE(gone->disposed());
    list.removeRow(1);
    list->redrawList();
    // Row 1 was c. The redraw updates the two that remain and draws none anew.
    EXPECT_EQ(told(), "b'd'");
    EXPECT_NEAR(place(1).y, HEIGHT, 0.6);
    show("");
    EXPECT_TRUE(kept->disposed());
}

TEST_F(Lists, MakeOnlyWhatOneSeesAndTheRestInQuietMoments) {
    make({.scrollY = true});
    show("abcdefghijklmnopqrstuvwxyz");
    const auto atOnce = told().size();
    // Four rows fill the height; up to two more may be made ahead.
    EXPECT_GE(atOnce, 4u);
    EXPECT_LE(atOnce, 6u);
    screen.client.advance(0.5);
    const auto soon = told().size();
    EXPECT_GE(soon, 3u);
    EXPECT_LE(soon, 6u);
    screen.client.advance(5);
    // The three parts add up to 26 characters, so each letter was drawn once and none was updated,
    // which would have added two characters.
    EXPECT_EQ(atOnce + soon + told().size(), 26u);
    // The last item exists by now, but it is hidden while it lies outside the list.
    EXPECT_FALSE(list->getItemAt(25)->visible());
}

TEST_F(Lists, BeginAnewWithoutTheOldRows) {
    make({.scrollY = true, .destroyClippedItems = true});
    show("abcdefghijklmnopqrstuvwxyz");
    drag(-120, 0.1);
    screen.client.advance(3);
    // Drops what was logged while the list was filled, dragged and coasting.
    told();
    // The reset comes before the new rows, and mustn't draw the old ones at the top again: small
    // letters would then stand in the log before ABCDE. These five are the four rows in sight and
    // one more.
    list->resetScroll();
    show("ABCDEFGHIJ");
    EXPECT_EQ(told(), "ABCDE");
    EXPECT_EQ(place(0).y, 0);
}

TEST_F(Lists, TellWhereAFingerRests) {
    // A bracket opens when an item is held and closes when the hold is over. A touch of 0.3
    // seconds is both a hold and a selection, one of a second is a hold alone. A way of 10
    // prevents the hold but not the selection.
    const struct {
        const char* name;
        double way;
        double seconds;
        const char* told;
    } rows[] = {
        {"a tap", 0, 0.1, "!b"},
        {"a moment", 0, 0.3, "(b)!b"},
        {"a finger that travels", 10, 0.3, "!b"},
        {"for long", 0, 1, "(b)"},
    };
    make({});
    show("abc");
    list->events().listen(ScrollerEvent::HELD, screen.client.life,
                          [this](const ItemTouch& touch) { log += "(" + touch.item->name(); });
    list->events().listen(ScrollerEvent::HOLD_OVER, screen.client.life, [this] { log += ")"; });
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        // Drops the letters logged when the rows were drawn.
        told();
        // Rows are 50 high, so 75 is the middle of row 1, the letter b.
        screen.press({50, 75});
        screen.client.advance(0.01);
        screen.moveTo({50 + row.way, 75});
        screen.client.advance(row.seconds);
        screen.release({50 + row.way, 75});
        EXPECT_EQ(told(), row.told);
    }
}

TEST_F(Lists, ForgetWhatWasTakenFromUnderTheMouse) {
    make({});
    show("ab");
    const auto item = list->getItemAt(0);
    std::shared_ptr<platform::DisplayObject> clicked;
    list->events().listen(ScrollerEvent::RIGHT_CLICK, screen.client.life,
                          [&](const ItemTouch& touch) { clicked = touch.item; });
    const platform::TouchEvent hover{{{0, {50, 25}, platform::TouchPhase::HOVER, item, 0}}};
    // The hover is told to the item's parent directly, with the item as its target, so the list
    // takes it as lying under the mouse.
    item->parent()->tell(platform::TOUCH, hover);
    screen.client.stage.send(platform::StageEvent::RIGHT_CLICK, {50, 25});
    EXPECT_EQ(clicked, item);
    list->borrowItem(*item);
    screen.client.stage.send(platform::StageEvent::RIGHT_CLICK, {500, 500});
    // The second right click must still be told, now without an item; if it weren't, clicked would
    // keep the first one.
    EXPECT_FALSE(clicked);
}

TEST_F(Lists, LeaveTheWheelToWhatCoversThem) {
    make({.scrollY = true});
    show("abcdefghijklmnopqrstuvwxyz");
    const auto turn = [this] {
        screen.client.stage.send(platform::StageEvent::WHEEL, {50, 75, -1});
        screen.client.advance(1);
        return list->scroll().y;
    };
    const double once = turn();
    EXPECT_LT(once, -50);
    screen.client.get<DialogPopupController>().basic("A goose!");
    screen.client.advance(0.5);
    // Exactly the same, so the list must have come to rest within the first second and not have
    // moved under the dialog.
    EXPECT_EQ(turn(), once);
}

TEST_F(Lists, FollowTheFingerAndCoastOn) {
    make({.scrollY = true});
    list->buttonDown();  // without rows there is nowhere to go
    screen.client.advance(0.5);
    show("abcdefghijklmnopqrstuvwxyz");
    // Ten frames of -10 each. The check below allows for a list that is one step behind the
    // finger.
    drag(-100, 10 / 60.0);
    EXPECT_NEAR(list->scroll().y, -100, 11);
    const double before = list->scroll().y;
    screen.client.advance(3);
    // 10 units a step, of which each step takes 3.5 %.
    EXPECT_NEAR(list->scroll().y - before, -10 * 0.965 / 0.035, 15);
    // Beyond the end they yield half as far, and spring back.
    list->resetScroll();
    // The finger goes 40 past the beginning, the list 20.
    drag(40, 0.2);
    EXPECT_NEAR(list->scroll().y, 20, 5);
    screen.client.advance(1);
    EXPECT_NEAR(list->scroll().y, 0, 0.1);
    list->turnWheel(-1);
    screen.client.advance(2);
    // The wheel gives a push of 140 of which 45 % is left at each step: 63 + 28.35 + ... comes to
    // about 114.5.
    EXPECT_NEAR(list->scroll().y, -140 * 0.45 / 0.55, 2);
    list->buttonDown();
    screen.client.advance(1);
    // From about -114.5, inside the third row, it goes to the edge of the next one at -150, not by
    // 50 to -164.5.
    EXPECT_NEAR(list->scroll().y, -150, 5);  // a whole row further
}

TEST_F(Lists, RevealRowsThatArentSeen) {
    make({.rows = 1, .scrollX = true});
    show("abcdefgh");
    // The rows build on each other's scroll position. Row 7 spans 700 to 800 and the list is 300
    // wide, so it scrolls to -500 and the middle, 750, is seen at 250. Row 6 is then in sight and
    // nothing moves. Row 3 lies to the left and is brought to the left edge, at -300.
    const struct {
        int row;
        double middle;
        double scroll;
    } rows[] = {{1, 150, 0}, {7, 250, -500}, {6, 150, -500}, {3, 50, -300}};
    for (const auto& row : rows) {
        SCOPED_TRACE(row.row);
        // The middle is told at once, before the list has glided there.
        EXPECT_NEAR(list->reveal(row.row), row.middle, 5);
        screen.client.advance(0.5);
        EXPECT_NEAR(list->scroll().x, row.scroll, 5);
    }
}

TEST_F(Lists, SayOnWhichSideThereIsMore) {
    make({.scrollY = true}, WIDTH, 2 * HEIGHT);
    show("abcdef");
    // Two of six rows are seen, so the scroll ends at -200. Row 3 at -150 has more on both sides;
    // row 5 can't come to the top and stops at the end.
    const struct {
        int row;
        bool before, behind;
    } rows[] = {{0, false, true}, {3, true, true}, {5, true, false}};
    for (const auto& row : rows) {
        SCOPED_TRACE(row.row);
        list->scrollToRow(row.row);
        EXPECT_EQ(list->hasMoreBefore(), row.before);
        EXPECT_EQ(list->hasMoreBehind(), row.behind);
    }
}

TEST_F(Lists, TellShortTouchesFromDrags) {
    make({.scrollY = true});
    show("abcdefghijkl");
    screen.tap({50, 75});
    // The log also holds letters drawn meanwhile, so the tests look for the sign and don't compare
    // the whole.
    EXPECT_NE(told().find("!b"), std::string::npos);
    drag(-35, 0.1);
    EXPECT_EQ(told().find('!'), std::string::npos);
    // Lets the list come to rest, so that the next press is judged by its length alone.
    screen.client.advance(3);
    screen.press({50, 75});
    screen.client.advance(0.6);
    screen.release({50, 75});
    EXPECT_EQ(told().find('!'), std::string::npos);
}

TEST_F(Lists, AreDrawnByTheGroundBeneathButNotByWhatLiesAbove) {
    const auto ground =
        screen.view->add(std::make_shared<platform::Quad>(1136, 640, 0), -568, -320);
    make({.scrollY = true}, 300, 400);
    // Added after the list, so it lies above it, and covers 200 to 250 across and 0 to 50 down.
    const auto above = screen.view->add(std::make_shared<platform::Quad>(50, 50, 0), -368, -320);
    show("abcdefghijkl");
    const auto dragFrom = [&](double x) {
        list->resetScroll();
        screen.press({x, 40});
        screen.client.advance(0.05);
        screen.moveTo({x, 10});
        screen.client.advance(0.05);
        const double way = list->scroll().y;
        screen.release({x, 10});
        return way;
    };
    // The items are 100 wide in a list of 300, so at 150 the finger meets the ground, yet the list
    // follows.
    EXPECT_LT(dragFrom(150), -20);  // beside the items
    EXPECT_EQ(dragFrom(210), 0);
}

TEST_F(Lists, KnowThatTheyGlideToTheirEnd) {
    make({.scrollY = true}, WIDTH, 2 * HEIGHT);
    show("abcd");
    list->scrollToEnd(false);
    for (const char* more : {"abcdefgh", "abcdefghijkl"}) {
        EXPECT_TRUE(list->isAtEnd());
        show(more);
        EXPECT_FALSE(list->isAtEnd());
        list->scrollToEnd(true);
        // Too short for the glide to arrive, so isAtEnd has to go by where the list is bound and
        // not by where it is.
        screen.client.advance(0.05);
    }
    screen.client.advance(1);
    // Twelve rows are 600 high and 100 are seen.
    EXPECT_NEAR(list->scroll().y, -10 * HEIGHT, 5);
    list->scrollToRow(0);
    list->scrollToEnd(true);
    // A finger put down stops the glide, and with it the claim to be at the end.
    screen.press({50, 50});
    EXPECT_FALSE(list->isAtEnd()) << "somebody wants to read on there";
}

TEST_F(Lists, ScrollAPartToItsEnd) {
    const auto column = std::make_shared<platform::Container>();
    column->addChild(std::make_shared<platform::Quad>(WIDTH, 300, 0));
    column->children()[0]->setY(40);
    const auto text = screen.view->addScrolled(column, 0, 0, WIDTH, 200);
    text->scrollToEnd(false);
    // The picture begins at 40 and is 300 high, so the content ends at 340, which is 140 more than
    // is seen.
    EXPECT_EQ(text->scroll().y, -140);
}

/// A card that its pool wants back.
struct Pooled : platform::Quad, IPoolable {
    Pooled() : Quad(WIDTH, HEIGHT, 0) {}
    void addReference() override { ++references; }
    void removeReference() override { --references; }
    int refCount() const override { return references; }
    int references = 0;
};

TEST_F(Lists, ShareItemsByReference) {
    const auto card = std::make_shared<Pooled>();
    // The count stands for the other view; the list adds its own when it shows the card and takes
    // it back when the row goes.
    card->addReference();  // another view shows it too
    auto cards = screen.view->addList<int>(
        0, 0, 0, 0, {},
        {.key = [](int) { return std::string(); }, .draw = [&](int) { return card; }});
    cards.setRows({1});
    EXPECT_EQ(card->refCount(), 2);
    cards.setRows({});
    EXPECT_EQ(card->refCount(), 1);
    EXPECT_FALSE(card->disposed());
    cards.setRows({1});
    // The other view lets go first, so the list holds the last reference. Its disposal brings the
    // count to 0, and now the card is disposed of as well.
    card->removeReference();
    cards->dispose();
    EXPECT_EQ(card->refCount(), 0);
    EXPECT_TRUE(card->disposed());
}

}  // namespace
}  // namespace quill

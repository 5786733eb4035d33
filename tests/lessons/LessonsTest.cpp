#include <gtest/gtest.h>

#include "client/controller/ViewController.h"
#include "client/core/packs/UserPacksModel.h"
#include "client/core/tutorial/TutorialProgress.h"
#include "client/framework/display/UIScaling.h"
#include "client/views/tutorial/NuxDialog.h"
#include "labs/school/Pupil.h"
#include "rules/play/turns/VictoryManager.h"
#include "rules/play/tutorial/NuxModel.h"
#include "rules/play/tutorial/NuxRestrict.h"
#include "rules/state/match/RealtimeEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {
namespace {

/// No box leaves the screen, nor hides whom it speaks of first.
void checkBoxes(test::School& school, test::Pupil& pupil) {
    school.onFrame = [&school, &pupil, last = std::string()]() mutable {
        const auto dialog = school.get<ViewController>().findView<NuxDialog>();
        const std::string text = dialog ? dialog->text() : "";
        if (std::exchange(last, text) == text || !dialog) return;
        const platform::Rectangle box = dialog->place();
        EXPECT_TRUE(box.x > -1 && box.x + box.width < school.stage().width() + 1) << text;
        EXPECT_TRUE(box.y > -1 && box.y + box.height < school.stage().height() + 1) << text;
        const Pieces& meant = dialog->target().lit.pieces;
        if (!meant.empty()) EXPECT_FALSE(box.contains(pupil.pointOf(meant[0]->tile()))) << text;
    };
}

/// Whatever a pupil does at any step, whoever then goes on sensibly gets to the end.
TEST(Lessons, AreWonAfterAnyNonsense) {
    const struct {
        const char* os;
        const char* lesson;
        double nonsense;  // seconds before each turn
    } rows[] = {
        {OS_ANDROID, "nux_1_jun_2017", 0}, {OS_PC, "nux_1_jun_2017", 6},
        {OS_PC, "nux_2_jun_2017", 0},      {OS_ANDROID, "nux_2_jun_2017", 6},
        {OS_ANDROID, "nux_3_jun_2017", 0}, {OS_PC, "nux_3_jun_2017", 6},
        {OS_ANDROID, "nux_5_jun_2017", 0},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(std::string(row.os) + " " + row.lesson + " " + std::to_string(row.nonsense));
        test::School school(row.os, 2);
        test::Pupil pupil(school, 2);
        checkBoxes(school, pupil);
        ASSERT_TRUE(pupil.begin(row.lesson));
        const std::string match = pupil.match();
        const double begin = school.seconds();
        while (pupil.match() == match && school.seconds() < begin + 1200) {
            const double end = school.seconds() + row.nonsense;
            while (pupil.match() == match && school.seconds() < end) pupil.fidget();
            pupil.play();
        }
        EXPECT_TRUE(pupil.hasWon(row.lesson)) << "turn " << pupil.turn() << ": " << pupil.hint();
        EXPECT_EQ(school.errors, "");
    }
}

TEST(Lessons, LeadWhoKnowsSuchGamesToAPackInFiveMinutes) {
    test::School school(OS_ANDROID, 3);
    test::Pupil pupil(school, 3);
    pupil.isExpert = true;
    ASSERT_TRUE(pupil.begin("nux_1_jun_2017"));
    while (!pupil.isHome() && school.seconds() < 3600) {
        pupil.play();
        // Past all that a match has brought.
        if (!school.get<VictoryManager>().quickVictor().empty()) pupil.tap({568, 600});
    }
    EXPECT_LT(school.seconds(), 300);
    EXPECT_EQ(school.get<TutorialProgress>().getNextTutorialMatch(), "");
    EXPECT_TRUE(school.get<UserPacksModel>().hasNuxPack());
    school.advance(3);
    EXPECT_EQ(pupil.hint(), "Open your pack! The dragon is only for show.");
}

/// Whoever closes the game in the middle of a lesson finds it again, and can go on.
TEST(Lessons, GoOnAfterARestart) {
    test::School school(OS_ANDROID, 4);
    test::Pupil pupil(school, 4);
    ASSERT_TRUE(pupil.begin("nux_3_jun_2017"));
    const std::string match = pupil.match();
    for (const int steps : {1, 4, 7}) {
        SCOPED_TRACE(steps);
        school.advance(7);
        for (int i = 0; i < steps; ++i) pupil.obey();
        school.restartClient();
        ASSERT_TRUE(pupil.comeIn());
        ASSERT_TRUE(school.wait([&] { return pupil.isPlaying(); }, 60));
        EXPECT_EQ(pupil.match(), match);
    }
    while (pupil.match() == match && school.seconds() < 1800) pupil.play();
    EXPECT_TRUE(pupil.hasWon("nux_3_jun_2017"));
}

/// Whoever closes the game at any moment of their first turn is led on from there, and with them
/// who goes on elsewhere.
TEST(Lessons, LeadThroughTheFirstTurnWhereverOneComesBackToIt) {
    for (const auto& comeBack :
         {&test::School::restartClient, &test::School::restartWithoutMemories}) {
        for (const int steps : {2, 4, 6}) {
            SCOPED_TRACE(steps);
            test::School school(OS_ANDROID, 4);
            test::Pupil pupil(school, 4);
            ASSERT_TRUE(pupil.begin("nux_1_jun_2017"));
            const std::string match = pupil.match();
            school.advance(4);
            for (int i = 0; i < steps; ++i) pupil.obey();
            (school.*comeBack)();
            ASSERT_TRUE(pupil.comeIn());
            ASSERT_TRUE(
                school.wait([&] { return pupil.isPlaying() && !pupil.hint().empty(); }, 20));
            EXPECT_EQ(pupil.match(), match);
            for (int i = 0; i < 12 && pupil.turn() == 0; ++i) {
                school.wait([&] { return !pupil.hint().empty(); }, 8);
                pupil.obey();
            }
            EXPECT_GT(pupil.turn(), 0) << pupil.hint();
        }
    }
}

/// Whoever does it before they have read a hint needs none.
TEST(Lessons, SayNothingMoreOfWhatIsDone) {
    for (const char* os : {OS_PC, OS_ANDROID}) {
        SCOPED_TRACE(os);
        test::School school(os, 4);
        test::Pupil pupil(school, 4);
        ASSERT_TRUE(pupil.begin("nux_1_jun_2017"));
        const auto hears = [&](const char* words) { return pupil.hint().starts_with(words); };
        school.advance(4);
        for (int i = 0; i < 10 && !hears("There he stands"); ++i) pupil.obey();
        ASSERT_TRUE(hears("There he stands")) << pupil.hint();
        const platform::Point squire = pupil.pointOf({12, 12}), goal = pupil.pointOf({12, 13});
        if (std::string_view(os) == OS_ANDROID) {
            pupil.drag(squire, goal);
        } else {
            pupil.tap(squire);
            EXPECT_TRUE(hears("Send him")) << pupil.hint();
            pupil.tap(goal);
        }
        EXPECT_EQ(pupil.hint(), "");
    }
}

/// Who clicks on Dame Maud, or anywhere else, lets go of nobody who is to walk.
TEST(Lessons, SendTheSquireOnAfterAnyStrayClick) {
    for (const char* os : {OS_PC, OS_ANDROID}) {
        SCOPED_TRACE(os);
        test::School school(os, 4);
        test::Pupil pupil(school, 4);
        ASSERT_TRUE(pupil.begin("nux_3_jun_2017"));
        const auto& goal = school.get<NuxRestrict>().pathRequired;
        school.advance(7);
        for (int i = 0; i < 10 && !goal; ++i) pupil.obey();
        ASSERT_TRUE(goal) << pupil.hint();
        const Tile tile = *goal;
        const auto box = school.get<ViewController>().findView<NuxDialog>()->place();
        pupil.tap({box.x + box.width / 2, box.y + box.height / 2});
        for (const Tile stray : {Tile{tile.x - 1, tile.y}, {tile.x + 1, tile.y}, {17, 13}}) {
            pupil.tap(pupil.pointOf(stray));
        }
        pupil.tap(pupil.pointOf(tile));
        EXPECT_FALSE(goal) << pupil.hint();
    }
}

/// Whoever is to solve a challenge looks at those who can do it while they read.
TEST(Lessons, HideNobodyWhoCanSolveAChallenge) {
    constexpr double HEAD = 50;  // design points, above the middle of the tile
    for (const char* challenge : {"nux_puzzle_1", "nux_puzzle_2", "nux_puzzle_3", "nux_puzzle_4"}) {
        SCOPED_TRACE(challenge);
        test::School school(OS_PC, 4);
        test::Pupil pupil(school, 4);
        ASSERT_TRUE(pupil.begin(challenge));
        ASSERT_TRUE(school.wait([&] { return !pupil.hint().empty(); }, 20));
        const auto dialog = school.get<ViewController>().findView<NuxDialog>();
        const platform::Rectangle box = dialog->place();
        EXPECT_GT(dialog->target().lit.pieces.size(), 1);
        for (const Piece& piece : dialog->target().lit.pieces) {
            const platform::Point body = pupil.pointOf(piece->tile());
            const double head = body.y - HEAD * school.get<UIScaling>().scaleY();
            EXPECT_FALSE(box.contains(body) || box.contains({body.x, head})) << piece->name();
        }
    }
}

TEST(Lessons, BeginAnewForWhoGaveUp) {
    test::School school(OS_ANDROID, 4);
    test::Pupil pupil(school, 4);
    ASSERT_TRUE(pupil.begin("nux_1_jun_2017"));
    school.advance(4);
    for (int i = 0; i < 6; ++i) pupil.obey();
    ASSERT_TRUE(pupil.leave());
    ASSERT_TRUE(pupil.begin("nux_1_jun_2017"));
    EXPECT_TRUE(school.wait([&] { return pupil.hint().starts_with("Drag your squire"); }, 10))
        << pupil.hint();
}

TEST(Lessons, WaitForWhoLeftAtTheTitle) {
    test::School school(OS_PC, 4);
    test::Pupil pupil(school, 4);
    school.advance(4);
    school.restartClient();
    school.advance(4);
    ASSERT_TRUE(pupil.comeIn());
    EXPECT_TRUE(pupil.isPlaying());
}

TEST(Lessons, GoOnAfterABrokenLine) {
    const struct {
        const char* lesson;
        int steps;       // done before each break
        double seconds;  // without a line; 0: the match is only fetched anew
    } rows[] = {{"nux_1_jun_2017", 2, 0},
                {"nux_1_jun_2017", 1, 2},
                {"nux_3_jun_2017", 2, 0},
                {"nux_3_jun_2017", 3, 20}};
    for (const auto& row : rows) {
        SCOPED_TRACE(std::string(row.lesson) + " " + std::to_string(row.seconds));
        test::School school(OS_ANDROID, 5);
        test::Pupil pupil(school, 5);
        ASSERT_TRUE(pupil.begin(row.lesson));
        const std::string match = pupil.match();
        school.advance(7);
        for (int breaks = 0; breaks < 3; ++breaks) {
            for (int i = 0; i < row.steps; ++i) pupil.obey();
            row.seconds > 0 ? school.cutLine(row.seconds) : school.send(RealtimeEvent::RESYNC);
            school.advance(3);
            ASSERT_TRUE(school.wait([&] { return pupil.isPlaying(); }, 60)) << pupil.hint();
        }
        while (pupil.match() == match && school.seconds() < 1800) pupil.play();
        EXPECT_TRUE(pupil.hasWon(row.lesson)) << "turn " << pupil.turn() << ": " << pupil.hint();
    }
}

TEST(Lessons, LeaveNothingToTheNextMatch) {
    test::School school(OS_ANDROID, 1);
    test::Pupil pupil(school, 1);
    for (const int steps : {1, 3, 5, 8, 12}) {
        SCOPED_TRACE(steps);
        ASSERT_TRUE(pupil.begin("nux_3_jun_2017"));
        school.advance(7);
        // The first turn goes from one box to the next.
        for (int i = 0; i < steps; ++i) pupil.obey();
        ASSERT_TRUE(pupil.leave());
        const auto& restrict = school.get<NuxRestrict>();
        EXPECT_FALSE(restrict.forceMove || restrict.pathRequired || restrict.forceTapInstance);
        EXPECT_FALSE(school.get<NuxModel>().freezeRedTiles);
        EXPECT_EQ(pupil.hint(), "");
    }
    EXPECT_EQ(school.errors, "");
}

}  // namespace
}  // namespace quill

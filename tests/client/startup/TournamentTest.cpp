/*
 * Plays the draft screen through a test player and checks what it shows there: the promise of the
 * current tournament event, and the help box of a held card. The first test puts two events into
 * the served content and moves the wall clock from one to the other. The second loads an offer of
 * three cards, holds a finger on each in turn and finds the box by a search through the tree of
 * display objects.
 */
#include <gtest/gtest.h>

#include "client/controller/Layers.h"
#include "client/controller/WindowController.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/draft/DraftGroupsModel.h"
#include "client/core/draft/UserDraftModel.h"
#include "client/framework/config/Config.h"
#include "client/views/tooltips/HelperBox.h"
#include "tests/support/Player.h"

namespace quill {
namespace {

TEST(TournamentOnScreen, PromisesWhatTheEventOfTheseDaysBrings) {
    // In milliseconds, as the wall clock counts: 1,209,600,000.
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
    // The second event begins on the day the first ends, so one step of the clock leads across.
    // The clock has to begin within the last fortnight of the first event, or the step would stay
    // inside it.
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
    // The server starts again under the new time, but the draft screen isn't entered again, so the
    // words have to change by themselves.
    player.server.start();
    player.advance(10);
    EXPECT_TRUE(promises("Win 5 matches, and this is yours!"));
    EXPECT_TRUE(promises("Dragon-Head Hall"));
    EXPECT_FALSE(promises("The Overdue Keep"));
}

// Searches depth first and returns the first box, or null. The object itself is tested before its
// visibility, so a hidden box is returned too and the caller must ask visible(); what lies inside
// a hidden container is skipped.
const HelperBox* findHelp(const platform::DisplayObject& object) {
    if (const auto* help = dynamic_cast<const HelperBox*>(&object)) return help;
    const auto* group = dynamic_cast<const platform::Container*>(&object);
    if (!group || !group->visible()) return nullptr;
    for (const auto& child : group->children()) {
        if (const HelperBox* help = findHelp(*child)) return help;
    }
    return nullptr;
}

TEST(TournamentOnScreen, ExplainsACardWithoutHidingIt) {
    test::Player player;
    player.get<Config>().os = OS_PC;
    player.go(States::DRAFT_MAIN);
    player.get<WindowController>().hideAll();
    const std::string& version = player.get<UserCardsModel>().version();
    const wire::DraftStatus offer{
        .draft_cardPick =
            wire::CardOffer{.cards = {"ham_bear", "dread_snail", "elephant_in_the_margin"}}};
    player.get<UserDraftModel>().load(offer, version);
    player.get<FastEventBus>().send(DraftEvent::START_PICKS);
    player.advance(2);
    const struct {
        const char* name;
        double x;  // its middle
        bool isBelow;
    } rows[] = {{"some words", 190, true}, {"many", 568, false}, {"the most", 946, false}};
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        player.stage.send(platform::StageEvent::POINTER_DOWN, {row.x, 260, true});
        player.advance(0.5);
        const HelperBox* const help = findHelp(player.get<MainView>());
        ASSERT_TRUE(help && help->visible());
        const auto box = help->boundsIn(nullptr);
        constexpr double FOOT = 440, HALF = 130;
        EXPECT_EQ(box.y > FOOT, row.isBelow);
        // Beside means clear of the card, which reaches 130 to each side: for the card at 568 the
        // box begins right of 698 or ends left of 438.
        EXPECT_TRUE(row.isBelow || box.x > row.x + HALF || box.x + box.width < row.x - HALF);
        EXPECT_LE(box.y + box.height, 640);
        // The finger slides down to 600, below the cards' foot at 440, before it lifts, so the
        // lift isn't a tap on the card.
        player.stage.send(platform::StageEvent::POINTER_MOVED, {row.x, 600, true});
        player.stage.send(platform::StageEvent::POINTER_UP, {row.x, 600, false});
        player.advance(0.1);
    }
}

}  // namespace
}  // namespace quill

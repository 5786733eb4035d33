#include <gtest/gtest.h>

#include "client/core/draft/DraftGroupsModel.h"
#include "client/core/draft/UserDraftModel.h"
#include "tests/support/Content.h"

namespace quill {
namespace {

Received status(const char* text) { return Received(platform::parseJson(text)->get_object()); }

TEST(DraftModels, AResultEndsARunOnlyByALimitThatIsKnown) {
    const struct {
        const char* message;
        bool isOver;
    } rows[] = {
        {R"({"gameResults": [true, false, false, false], "maxLosses": 3, "maxWins": 7})", true},
        {R"({"gameResults": [true, true], "maxLosses": 3, "maxWins": 2})", true},
        {R"({"gameResults": [true, true], "maxLosses": 3, "maxWins": 7})", false},
        {R"({"gameResults": []})", false},
    };
    for (const auto& row : rows) {
        const Received result = status(row.message);
        EXPECT_EQ(isRunComplete(result, readGameResults(result)), row.isOver) << row.message;
    }
}

TEST(DraftModels, UndoWhatTheServerDidntTake) {
    test::Client client;
    test::loadContent(client, test::gameContent());
    auto& draft = client.get<UserDraftModel>();
    auto& runs = client.get<DraftGroupsModel>();
    const Received before = status(R"({"draft_teams": ["pirates"], "gamesWonThisEvent": 2,
        "draft_deckList": ["archer", "squire", "archer"], "ticketCount": 2, "freeEntry": true,
        "groups": [{"id": 4, "mode": "realtime2", "activeMatches": ["m"], "maxLosses": 3}]})");
    draft.load(before, "1");
    runs.load(before, "1");
    EXPECT_EQ(runs.freeEntryCount(), 3);
    const std::vector<UserCard> deck = {{"squire", 1}, {"archer", 2}};
    EXPECT_EQ(draft.getDeckList(), deck);

    draft.addCard("archer", "1");
    draft.addFaction("druids");
    EXPECT_EQ(draft.getDeckList().back().quantity, 3);
    draft.revertPick("1");
    EXPECT_EQ(draft.getDeckList(), deck);
    EXPECT_EQ(draft.getFactionList(), std::vector<std::string>{"pirates"});

    runs.load(status("{}"), "1");
    runs.loadFromGameComplete(status(R"({"groupId": 4, "gameResults": [false]})"));
    ASSERT_EQ(runs.live().size(), 1u);
    EXPECT_EQ(runs.live()[0].getLossCount(), 1);
    EXPECT_TRUE(runs.live()[0].activeMatches.empty()) << "nothing to go back to";
}

}  // namespace
}  // namespace quill

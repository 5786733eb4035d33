/*
 * Plays a duel up to a given turn and then sends the server messages that an honest client
 * wouldn't, past the client's own rules and straight through its socket service. The board of the
 * server is compared before and after, and the resyncs of both clients tell who had to reload. The
 * first test sends lies that must change nothing, the second a real action with false additions,
 * which must count as the same thing for the server, the other player and a restarted server.
 */
#include <gtest/gtest.h>

#include "client/framework/sockets/SocketService.h"
#include "labs/match/Duel.h"
#include "rules/state/actions/ObjectifyActions.h"
#include "rules/state/match/MatchData.h"
#include "server/matches/Room.h"
#include "server/matches/Rooms.h"
#include "tests/support/RandomPlayer.h"
#include "tests/support/Rules.h"

namespace lab {
namespace {

// What a client says that was changed by its player.
class CheatTest : public testing::TestWithParam<int> {};

// In the player's own turn as well as in the other one's.
INSTANTIATE_TEST_SUITE_P(Turns, CheatTest, testing::Values(6, 7));

TEST_P(CheatTest, ChangesNoBoardButCostsTheCheatAReload) {
    Duel duel(5, platform::writeJson(test::gameContent()), false);
    ASSERT_EQ(duel.play(GetParam()), "");
    const std::string ann = duel.ann.userId();
    const std::string ben = duel.ben.userId();
    auto& match = duel.ann.get<quill::MatchModel>();
    const std::string castle = match.getBuildings()[0]->id();
    const json::array walk = {{{"x", 14}, {"y", 12}}, {{"x", 15}, {"y", 12}}};
    const json::object lies[] = {
        {{"type", "move"}, {"unit", "nobody"}, {"path", walk}},
        {{"type", "move"}, {"unit", castle}, {"path", walk}},
        {{"type", "attack"}, {"actor", castle}, {"target", match.getBuildings()[1]->id()}},
        {{"type", "useSpell"}, {"spell", "dread_snail"}, {"cardId", 99}, {"target", "14,12"}},
        {{"type", "useSpell"},
         {"spell", "dread_snail"},
         {"cardId", match.getSpells(ann)[0]->id},
         {"serverTargetString", "14,12"},
         {"subAction", true}},
        {{"type", "drawSpells"}, {"owner", ann}},
        {{"type", "endTurn"}, {"owner", ben}, {"hash", ""}},
        {{"type", 5}, {"path", "x"}},
    };
    // Adds the turn and ordinal that Ann's client holds at this moment, so that a lie isn't
    // refused just for being out of step.
    const auto say = [&](json::object message) {
        message.emplace("turnCount", match.matchData()->turnCount);
        message.emplace("ordinal", match.getActionOrdinal(ann));
        duel.ann.get<quill::SocketService>().send("game", "v2DoAction",
                                                  std::make_shared<json::object>(message));
        duel.network.poll();
    };
    for (const json::object& lie : lies) {
        const std::string before = duel.boardOfServer();
        say(lie);
        EXPECT_EQ(duel.boardOfServer(), before) << platform::writeJson(lie);
        // Gives Ann's client time to recover before the next lie takes its ordinal from her match.
        duel.rest(5);
        EXPECT_EQ(duel.ben.resyncs, 0) << platform::writeJson(lie);
    }
    EXPECT_GT(duel.ann.resyncs, 0);
    // The message names Ben as owner but comes over Ann's connection, and the connection decides:
    // Ben wins.
    say({{"type", "surrender"}, {"owner", ben}});
    EXPECT_EQ(duel.server.rooms().find(match.currentId())->winner(), ben)
        << "it is Ann who says it";
    const json::object replay = wire::write(duel.server.rooms().find(match.currentId())->replay());
    EXPECT_EQ(platform::writeJson(replay).find("rejected"), std::string::npos)
        << "what never happened is shown again";
}

TEST_P(CheatTest, CantHideWhatWasDone) {
    const test::Folder folder;
    Duel duel(5, platform::writeJson(test::gameContent()), false);
    // With a file the match outlives the restart below, so this has to be set before the duel is
    // played.
    duel.server.file = folder.path / "server.db";
    duel.server.start();
    ASSERT_EQ(duel.play(GetParam()), "");
    // The cheat is whoever has the turn, so that the spells they wish for can be accepted.
    const bool isAnns = duel.ann.get<quill::MatchModel>().currentTurn() == duel.ann.userId();
    Duelist& cheat = isAnns ? duel.ann : duel.ben;
    Duelist& victim = isAnns ? duel.ben : duel.ann;
    json::value deep = 1;
    // Wraps the number 1 in 120 arrays, to be carried along as a deeply nested field.
    for (int i = 0; i < 120; ++i) deep = json::array{std::move(deep)};
    test::RandomPlayer dice(cheat.injector, 1);
    const std::string before = duel.boardOfServer();
    // Tries until a spell changes the board. Wishes of other kinds are skipped but use up a try.
    for (int tries = 0; tries < 100 && duel.boardOfServer() == before; ++tries) {
        const quill::Action wish = dice.wish(cheat.userId());
        if (!wish || wish->type() != "useSpell") continue;
        // Starts from an action that the rules offer and lays false or needless fields over it, so
        // that a refusal isn't the only right outcome.
        json::object lie = quill::ObjectifyActions::objectify(*wish);
        lie["serverTargetString"] = "13,11";
        lie["rejected"] = "no";
        lie["subAction"] = true;
        lie["randomTargets"] = {"1", "1"};
        lie["deep"] = deep;
        lie["turnCount"] = GetParam();
        lie["ordinal"] = cheat.get<quill::MatchModel>().getActionOrdinal(cheat.userId());
        cheat.get<quill::SocketService>().send("game", "v2DoAction",
                                               std::make_shared<json::object>(lie));
        duel.rest(3);
    }
    const std::string after = duel.boardOfServer();
    EXPECT_NE(after, before);
    // Starting again brings the match back from the file. Had a false field been stored and read
    // differently, the board would no longer equal the one before.
    duel.server.start();
    EXPECT_EQ(duel.boardOfServer(), after) << "another history";
    duel.rest(10);
    EXPECT_EQ(victim.resyncs, 0);
    const auto hashOf = [](const quill::MatchData& board) {
        return platform::writeJson(board.getRemoteValidationState());
    };
    const std::string match = victim.get<quill::MatchModel>().currentId();
    // Compares the state that the victim's client reckoned for itself with the server's own.
    EXPECT_EQ(hashOf(*victim.get<quill::MatchModel>().matchData()),
              hashOf(duel.server.rooms().find(match)->state()));
}

}  // namespace
}  // namespace lab

/*
 * Checks where the player is taken after a finished match. Each row of a table describes the kind
 * of match, its outcome and one special circumstance, and gets a new client that plays the match
 * to its end. MatchResultEvent::SHOWN then sets off ExitCompletedMatch, and the test puts the
 * visible effects into one string: the new state, the chosen game mode, the friends window or the
 * next lesson. Everything about the match has to be in place before that event.
 */
#include <gtest/gtest.h>

#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/StateMap.h"
#include "client/controller/States.h"
#include "client/controller/WindowController.h"
#include "client/core/match/MatchMemory.h"
#include "client/core/match/MatchResultEvent.h"
#include "client/core/matchmaking/NewGameSettingsModel.h"
#include "client/core/matchmaking/ScenarioCompletedModel.h"
#include "client/core/matchmaking/ScenarioRepository.h"
#include "client/core/matchmaking/StartMatchModel.h"
#include "platform/data/Xml.h"
#include "rules/play/turns/VictoryManager.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/TurnActions.h"
#include "tests/support/Match.h"

namespace quill {
class ExitCompletedMatch;
}  // namespace quill

namespace quill {
namespace {

// Loads at once, so each state change can finish without real content.
struct AnyScreen : test::PlainView {
    void postConstruct() { load(); }
};
struct FriendManagerPopup : test::PlainView {};

}  // namespace

INJECTABLE(AnyScreen)
INJECTABLE(FriendManagerPopup)

namespace {

// Two lessons in one group: winning the first leads to the second, and with both complete nothing
// is left to play.
constexpr const char* SCENARIOS = R"(<List><Match name="nux_1_jun_2017" group="introv2"/>
    <Match name="nux_2_jun_2017" group="introv2"/></List>)";

TEST(ExitCompletedMatch, LeadsToWhereThePlayerGoesOn) {
    const json::object live = {{"isRanked", true}}, practice = {{"isSinglePlayer", true}};
    // No flag at all: neither ranked nor single player nor sealed is what makes it a match against
    // a friend.
    const json::object challenge;
    const json::object lesson = {{"isSinglePlayer", true}, {"scenario", "nux_1_jun_2017"}};
    // It is played against the computer but came from matchmaking, so the player goes back to
    // "realtime2" and not to practice.
    const json::object standIn = {{"isSinglePlayer", true}, {"isFromMatchmaking", true}};
    const json::object sealed = {{"isSealed", true}};
    // The flag is "questComplete", "all lessons", "surrender" or empty. A finished quest changes
    // the way for the live match alone: the tournament still returns to the draft and the lesson
    // still goes on. A lost lesson is repeated, but one that was given up leads to the start
    // screen.
    const struct {
        const char* name;
        json::object match;
        bool isWon;
        const char* flag;
        const char* leadsTo;
    } rows[] = {
        {"live", live, true, "", "new_game_ realtime2"},
        {"live, lost", live, false, "", "new_game_ realtime2"},
        {"against a friend", challenge, true, "", "start_screen friends"},
        {"against a friend, with a quest", challenge, false, "questComplete",
         "start_screen friends"},
        {"practice", practice, true, "", "new_game_ singlePlayer"},
        {"a computer in the place of a player", standIn, false, "", "new_game_ realtime2"},
        {"tournament", sealed, true, "questComplete", "draft_main realtime2"},
        {"quest", live, false, "questComplete", "start_screen "},
        {"lesson", lesson, true, "questComplete", "next nux_2_jun_2017"},
        {"last lesson", lesson, true, "all lessons", "start_screen "},
        {"lesson, lost", lesson, false, "", "next nux_1_jun_2017"},
        {"lesson, given up", lesson, false, "surrender", "start_screen "},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        // A new client for each row, so completed lessons, windows and modes do not carry over.
        test::MatchClient client;
        for (const char* state : {States::SPLASH_SCREEN, States::GAME, States::START_SCREEN,
                                  States::NEW_GAME_MULTIPLAYER, States::DRAFT_MAIN}) {
            client.get<StateMap>().add<AnyScreen>(state);
        }
        client.get<WindowController>().add<FriendManagerPopup>();
        client.get<ScenarioRepository>().load(*platform::parseXml(SCENARIOS));
        client.get<StateController>().startup();
        // The player has to be in the game state first, as in a real match, before there is
        // anything to leave.
        client.send(StateEvent::SWITCH_STATE, {States::GAME});
        client.advance(1);
        json::object record = test::matchRecord();
        // The row's entries replace or extend the ordinary match record, which keeps the rows
        // short.
        for (const auto& [key, value] : row.match) record[key] = value;
        client.play(test::matchState(), record);
        // Destroying building "2" wins the match for the player and destroying "1" loses it.
        // checkForVictor() then turns the health of 0 into a result.
        client.match().getBuilding(row.isWon ? "2" : "1")->setHealth(0);
        client.get<VictoryManager>().checkForVictor();
        client.get<MatchMemory>().notes().isQuestComplete =
            std::string("questComplete") == row.flag;
        auto& lessons = client.get<ScenarioCompletedModel>();
        // A won lesson is marked as done before leaving, so the search for the next one finds
        // nux_2_jun_2017. With "all lessons" that one is done as well, and the start screen is
        // left.
        if (row.isWon) lessons.markComplete("nux_1_jun_2017");
        if (std::string("all lessons") == row.flag) lessons.markComplete("nux_2_jun_2017");
        client.start<ExitCompletedMatch>();
        // Sent after ExitCompletedMatch has started, so that it is there to notice who gave up.
        if (std::string("surrender") == row.flag) {
            client.send(ActionEvent::BEGUN, std::make_shared<SurrenderAction>("ann"));
        }

        std::string leadsTo;
        // Listens from here on, so the earlier change to the game state is not recorded.
        client.listen(StateEvent::SWITCH_STATE,
                      [&](const StateChange& change) { leadsTo = change.state + " "; });
        client.send(MatchResultEvent::SHOWN);
        // No change of state means a new lesson was prepared instead; its name is read from
        // StartMatchModel.
        if (leadsTo.empty()) leadsTo = "next " + client.get<StartMatchModel>().scenario;
        if (leadsTo == "new_game_ " || leadsTo == "draft_main ") {
            leadsTo += client.get<NewGameSettingsModel>().getMode();
        }
        // The friends window opens after the change of state, so it needs this second before it
        // can be looked for.
        client.advance(1);
        if (client.get<WindowController>().isShown(Windows::FRIENDS)) leadsTo += "friends";
        EXPECT_EQ(leadsTo, row.leadsTo);
    }
}

}  // namespace
}  // namespace quill

#include <gtest/gtest.h>

#include "client/controller/MenuEvent.h"
#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/WindowController.h"
#include "client/core/account/User.h"
#include "client/core/content/CMSSwitcher.h"
#include "client/core/friends/AddFriendByName.h"
#include "client/core/friends/FriendRequestsDisplay.h"
#include "client/core/match/MatchResultEvent.h"
#include "client/core/match/RealtimeTurnTimer.h"
#include "client/core/matchmaking/RealtimeQueueManager.h"
#include "client/core/matchmaking/StartMatchModel.h"
#include "client/core/matchmaking/StartRealTimeMatch.h"
#include "client/core/replays/Replays.h"
#include "client/core/replays/ShowReplay.h"
#include "client/core/session/StartGameDataLoader.h"
#include "client/framework/http/RemoteRequest.h"
#include "client/framework/http/RemoteRequestService.h"
#include "client/framework/identity/UserEvent.h"
#include "labs/match/Duel.h"
#include "platform/data/Encoding.h"
#include "platform/sound/SoundDevice.h"
#include "rules/play/turns/SubmitTurn.h"
#include "rules/play/turns/VictoryManager.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/RealtimeEvent.h"
#include "server/matches/Room.h"
#include "server/matches/Rooms.h"
#include "server/storage/Database.h"
#include "tests/support/Rules.h"

namespace quill {
class RealtimeMatchRequestHandler;
}  // namespace quill

namespace quill {
namespace {

/// Two players with the game's own client and server, from the way into a match to the way out.
class MatchesOfClientsTest : public testing::Test {
protected:
    MatchesOfClientsTest() {
        duel.ann.injector.mapInstance(*sound);
        duel.ben.injector.mapInstance(*sound);
    }

    static std::string shownMatch(lab::Duelist& one) {
        return one.get<StateController>().inGame() ? one.get<MatchModel>().currentId() : "";
    }
    static void takeName(lab::Duelist& one, const char* name) {
        const auto request = std::make_shared<RemoteRequest>("addUsername");
        request->method = "POST";
        request->vars = {{"username", name}};
        one.get<RemoteRequestService>().request(request);
        one.get<User>().setName(name);
    }
    /// What a client says of that board at the end of a turn.
    static std::string hashOf(server::Room& room) {
        return platform::toBase64(platform::writeJson(room.state().getRemoteValidationState()));
    }
    /// All that stands on the board, and what the players hold.
    static std::string pieces(const std::string& state) {
        const json::value board = *platform::parseJson(state);
        return platform::writeJson(board.at("units")) + platform::writeJson(board.at("buildings")) +
               platform::writeJson(board.at("turnCount"));
    }

    std::unique_ptr<platform::SoundDevice> sound = platform::makeSilentSoundDevice();
    lab::Duel duel{7, platform::writeJson(test::gameContent()), false};
};

TEST_F(MatchesOfClientsTest, BringsFriendsTogetherAndTellsOfARefusal) {
    auto& ann = duel.ann;
    auto& ben = duel.ben;
    ben.get<RealtimeMatchRequestHandler>();
    ben.get<FriendRequestsDisplay>();
    duel.rest(5);
    takeName(ann, "Ann");
    takeName(ben, "Ben");
    duel.rest(1);
    ben.get<CMSSwitcher>().loadLatest([](const std::string&) {});
    const auto answer = [&](const auto& result) {
        const auto question = ben.get<WindowController>().showWindow(Windows::CONFIRM_DIALOG);
        question->events().send(result, question->externalData());
        ben.get<WindowController>().hideWindow(Windows::CONFIRM_DIALOG);
    };
    ann.get<AddFriendByName>().execute("Ben", {});
    duel.rest(1);
    answer(WindowResult::CONFIRMED);
    duel.rest(1);
    const auto challenge = [&] {
        ann.get<StartRealTimeMatch>().execute({.deck = "margin_guard", .opponent = ben.userId()});
        duel.rest(1);
        return ben.get<WindowController>().isShown(Windows::CONFIRM_DIALOG);
    };
    EXPECT_TRUE(challenge());
    EXPECT_TRUE(ann.get<RealtimeQueueManager>().isInFriendChallenge());
    answer(WindowResult::CANCELLED_WITH_BUTTON);
    duel.rest(1);
    EXPECT_FALSE(ann.get<RealtimeQueueManager>().isInQueue());

    EXPECT_FALSE(challenge()) << "ben is asked again and again";
    duel.rest(60);
    EXPECT_TRUE(challenge());
    ann.get<StartRealTimeMatch>().cancel();
    answer(WindowResult::CANCELLED_WITH_BUTTON);
    duel.rest(1);
    EXPECT_FALSE(challenge()) << "she left before he refused";
    duel.rest(60);
    EXPECT_TRUE(challenge());
    answer(WindowResult::CONFIRMED);
    ben.get<StartMatchModel>().selectDeck("gutter_crew", "v2");
    duel.rest(5);
    EXPECT_NE(shownMatch(ann), "");
    EXPECT_EQ(shownMatch(ann), shownMatch(ben));
}

TEST_F(MatchesOfClientsTest, AsksAboutAChallengeUntilItIsOver) {
    for (const bool isKilled : {false, true}) {
        SCOPED_TRACE(isKilled ? "the server is killed" : "the line breaks");
        lab::Duel duel{7, platform::writeJson(test::gameContent()), true};
        auto& ann = duel.ann;
        auto& ben = duel.ben;
        for (lab::Duelist* one : {&ann, &ben}) one->get<RealtimeMatchRequestHandler>();
        duel.rest(5);
        for (const auto& [one, other] : {std::pair(&ann, &ben), std::pair(&ben, &ann)}) {
            duel.server.database().run("INSERT INTO friends VALUES (?, ?, 0)",
                                       {one->userId(), other->userId()});
        }
        ben.get<CMSSwitcher>().loadLatest([](const std::string&) {});
        const auto isAsked = [](lab::Duelist& one) {
            return one.get<WindowController>().isShown(Windows::CONFIRM_DIALOG);
        };
        const auto challenge = [&] {
            ann.get<StartRealTimeMatch>().execute(
                {.deck = "margin_guard", .opponent = ben.userId()});
            duel.rest(1);
            EXPECT_TRUE(isAsked(ben));
        };
        const auto answer = [&](const auto& result) {
            auto& windows = ben.get<WindowController>();
            const auto question = windows.showWindow(Windows::CONFIRM_DIALOG);
            question->events().send(result, question->externalData());
            windows.hideWindow(Windows::CONFIRM_DIALOG);
        };
        const auto pickDeck = [&] {
            ben.get<StartMatchModel>().selectDeck("gutter_crew", "v2");
            ben.get<WindowController>().hideWindow(Windows::DECK_SELECT);
        };
        const auto loseWhatIsSaid = [&] {
            isKilled ? duel.server.start() : duel.network.cutAll();
            duel.rest(15);
            EXPECT_TRUE(isAsked(ben));
        };

        challenge();
        ann.get<StartRealTimeMatch>().cancel();
        duel.rest(1);
        EXPECT_FALSE(isAsked(ben));

        challenge();
        isKilled ? duel.server.start() : duel.network.cutAll();
        ann.get<StartRealTimeMatch>().cancel();
        duel.rest(15);
        EXPECT_FALSE(isAsked(ben)) << "he hasn't heard that she has changed her mind";

        challenge();
        answer(WindowResult::CONFIRMED);
        ann.get<StartRealTimeMatch>().cancel();
        pickDeck();
        duel.rest(1);
        EXPECT_FALSE(ben.get<RealtimeQueueManager>().isWaiting()) << "nobody waits for him";
        EXPECT_FALSE(isAsked(ann));

        challenge();
        answer(WindowResult::CANCELLED_WITH_BUTTON);
        loseWhatIsSaid();
        answer(WindowResult::CONFIRMED);
        pickDeck();
        loseWhatIsSaid();
        answer(WindowResult::CONFIRMED);
        pickDeck();
        duel.rest(5);
        EXPECT_NE(shownMatch(ann), "");
        EXPECT_EQ(shownMatch(ann), shownMatch(ben));
    }
}

TEST_F(MatchesOfClientsTest, LeadsBackIntoTheMatchThatWaits) {
    ASSERT_EQ(duel.play(3), "");
    auto& ann = duel.ann;
    const std::string match = shownMatch(ann);
    const std::string board = pieces(ann.board());
    // As if the client had just been started.
    ann.send(UserEvent::CLEAR_PREVIOUS_AUTH_DATA);
    ann.send(StateEvent::SWITCH_STATE, {States::START_SCREEN});
    duel.rest(10);
    EXPECT_EQ(shownMatch(ann), "");
    bool isLoaded = false;
    ann.get<StartGameDataLoader>().execute([&](bool success) { isLoaded = success; });
    duel.rest(10);
    EXPECT_TRUE(isLoaded);
    EXPECT_EQ(shownMatch(ann), match);
    EXPECT_EQ(pieces(ann.board()), board);
}

TEST_F(MatchesOfClientsTest, AsksAgainForAMatchWhenTheLineBreaks) {
    ASSERT_EQ(duel.play(3), "");
    auto& ann = duel.ann;
    int reboots = 0;
    ann.listen(MenuEvent::CRITICAL_FAILURE_REBOOT, [&] { ++reboots; });
    ann.send(RealtimeEvent::RESYNC);
    duel.network.cutAll();
    duel.rest(10);
    EXPECT_EQ(reboots, 0);
    EXPECT_EQ(pieces(ann.board()), pieces(duel.boardOfServer()));
}

TEST_F(MatchesOfClientsTest, EndsATurnThatWasLostWithItsLine) {
    for (const int turn : {0, 3}) {
        for (const bool hasArrived : {false, true}) {
            SCOPED_TRACE(testing::Message() << "turn " << turn << ", arrived: " << hasArrived);
            lab::Duel duel{7, platform::writeJson(test::gameContent()), false};
            ASSERT_EQ(duel.play(turn), "");
            auto& match = duel.ann.get<MatchModel>();
            auto& one = match.currentTurn() == duel.ann.userId() ? duel.ann : duel.ben;
            server::Room& room = *duel.server.rooms().find(match.currentId());
            one.get<SubmitTurn>().submit();
            if (hasArrived) {
                room.act(one.userId(), {{"type", "endTurn"},
                                        {"turnCount", turn},
                                        {"ordinal", match.getActionOrdinal(one.userId())},
                                        {"hash", hashOf(room)}});
            }
            duel.network.cutAll();
            duel.rest(6);
            EXPECT_EQ(room.state().turnCount, turn + 1);
            EXPECT_EQ(one.turn(), turn + 1);
        }
    }
}

TEST_F(MatchesOfClientsTest, WhoeverWalksAwayFromAnOpenGameHasLost) {
    ASSERT_EQ(duel.play(3), "");
    auto& ann = duel.ann;
    auto& ben = duel.ben;
    for (lab::Duelist* one : {&ann, &ben}) one->get<RealtimeTurnTimer>();
    const std::string first = ann.get<MatchModel>().matchData()->turn;
    const std::string& other = first == ann.userId() ? ben.userId() : ann.userId();
    duel.rest(170);
    EXPECT_EQ(ann.get<MatchModel>().matchData()->turnCount, 5) << "a pause is no surrender";
    duel.rest(90);
    for (lab::Duelist* one : {&ann, &ben}) {
        EXPECT_TRUE(one->isOver());
        EXPECT_EQ(one->get<VictoryManager>().checkForVictor(), other);
    }
}

TEST_F(MatchesOfClientsTest, ShowsAWholeMatchAgain) {
    ASSERT_EQ(duel.play(), "");
    auto& ann = duel.ann;
    const std::string board = pieces(duel.boardOfServer());
    ann.send(StateEvent::SWITCH_STATE, {States::START_SCREEN});
    duel.rest(1);
    auto& list = ann.get<ReplaysLoader>();
    list.load([](bool) {});
    duel.rest(1);
    ASSERT_EQ(list.getReplays().size(), 1u);
    ann.get<ShowReplay>().execute(list.getReplays()[0]);
    for (int i = 0; i < 600 && !ann.get<WindowController>().isShown("EndOfGamePopup"); ++i) {
        duel.rest(10);
    }
    const auto end = ann.get<WindowController>().showWindow("EndOfGamePopup");
    const auto result = end->externalData()->get<wire::MatchRedeemed>("result");
    EXPECT_TRUE(result.victory || result.isTie);
    EXPECT_EQ(pieces(ann.board()), board);
    EXPECT_EQ(ann.errors, std::vector<std::string>());
    end->events().send(WindowResult::CLOSED, end->externalData());
    duel.rest(1);
    EXPECT_EQ(ann.get<StateController>().state(), States::START_SCREEN);
}

TEST_F(MatchesOfClientsTest, PlaysAScenarioToItsEnd) {
    auto& ann = duel.ann;
    duel.rest(5);
    std::optional<wire::MatchRedeemed> result;
    ann.listen(MatchResultEvent::REDEEMED,
               [&](const wire::MatchRedeemed& redeemed) { result = redeemed; });
    ann.get<StartRealTimeMatch>().startScenario({}, "nux_1_jun_2017");
    duel.rest(5);
    ASSERT_NE(shownMatch(ann), "");
    EXPECT_EQ(ann.turn(), 0);
    EXPECT_EQ(ann.get<MatchModel>().getSpells(ann.userId()).size(), 1u) << "just drawn";
    for (int i = 0; i < 5000 && !result; ++i) {
        ann.play(ann.turn());
        duel.rest(1);
    }
    ASSERT_TRUE(result) << ann.describe();
    EXPECT_EQ(result->scenario, "nux_1_jun_2017");
    EXPECT_EQ(pieces(ann.board()), pieces(duel.boardOfServer()));
    EXPECT_EQ(ann.errors, std::vector<std::string>());
    EXPECT_EQ(ann.resyncs, 0);
}

}  // namespace
}  // namespace quill

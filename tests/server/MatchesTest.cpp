#include <sys/resource.h>

#include <algorithm>
#include <csignal>
#include <set>
#include <vector>

#include "platform/data/Cipher.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchDataDtoBuilder.h"
#include "rules/state/match/MatchState.h"
#include "server/accounts/Accounts.h"
#include "server/matches/Room.h"
#include "server/matches/Rooms.h"
#include "server/storage/Database.h"
#include "tests/server/ServerTest.h"
#include "tests/support/Rules.h"
#include "wire/PayloadKey.h"

namespace server::test {
namespace {

/// The server on the game's own content, and players who talk to it by hand: each with a board of
/// their own, as a client has one.
class MatchesTest : public ServerTest {
protected:
    MatchesTest() {
        server.packVersion("v2", platform::writeJson(::test::gameContent()));
        server.start();
    }

    struct Player {
        json::object account;
        std::unique_ptr<Socket> game;
        std::string match;
        std::string id() const { return std::string(account.at("id").get_string()); }
    };

    Player join() {
        Player player{newPlayer(), connect(server.ports.game), {}};
        logIn(*player.game, player.account);
        EXPECT_EQ(player.game->routes(), "authenticated updateStatus");
        return player;
    }
    /// The next message of the route; those before it are dropped.
    json::object hear(Player& player, std::string_view route) {
        for (int waits = 0; waits < 60; ++waits) {
            for (json::value message = player.game->next(); !message.is_null();
                 message = player.game->next()) {
                if (message.is_object() && message.at("route") == json::value(route)) {
                    return message.get_object();
                }
            }
            advance(0.5);
        }
        ADD_FAILURE() << "no " << route;
        return {};
    }
    static json::object decipher(const json::value& text) {
        const auto bytes = platform::fromHex(std::string(text.get_string()));
        return platform::parseJson(*platform::decipherCbc(quill::PAYLOAD_KEY, *bytes))
            ->get_object();
    }
    json::object load(Player& player) {
        say(*player.game, {{"route", "getMatch"}, {"matchId", player.match}});
        json::object answer = decipher(hear(player, "matchLoaded").at("response"));
        quill::MatchDataDtoBuilder::uncompress(answer["matchData"].get_object());
        return answer;
    }
    void enter(Player& player) {
        say(*player.game, {{"route", "v2EnteredMatchRequest"}, {"matchId", player.match}});
    }
    /// Both wait for a match, and find each other.
    void pair(Player& ann, Player& ben) {
        queue(ann);
        queue(ben);
        for (Player* player : {&ann, &ben}) {
            player->match = hear(*player, "matchmakingMessage").at("matchId").get_string();
        }
    }
    std::string firstOf(const std::string& match) {
        return server.rooms().find(match)->record().turn;
    }
    /// The same, and both keep their first hands. Ann is whoever has the first turn.
    void begin(Player& ann, Player& ben) {
        pair(ann, ben);
        if (firstOf(ann.match) != ann.id()) std::swap(ann, ben);
        for (Player* player : {&ann, &ben}) {
            load(*player);
            enter(*player);
            say(*player->game, {{"route", "replaceStartingPicks"}, {"replaceList", json::array()}});
        }
    }
    void befriend(const Player& ann, const Player& ben) {
        for (const auto& [one, other] :
             {std::pair(ann.id(), ben.id()), std::pair(ben.id(), ann.id())}) {
            server.database().run("INSERT INTO friends VALUES (?, ?, 0)", {one, other});
        }
    }
    void challenge(Player& ann, const Player& ben) {
        say(*ann.game,
            {{"route", "v2RequestMatch"}, {"deck", "margin_guard"}, {"opponent", ben.id()}});
    }
    void queue(Player& player) {
        say(*player.game,
            {{"route", "enterQueue"}, {"deck", "margin_guard"}, {"attemptId", "try1"}});
        EXPECT_EQ(hear(player, "enteredMatchQueue").at("attemptId"), "try1");
    }
};

TEST_F(MatchesTest, PairsPlayersWhoPickBeginAndSeeTheSameBoard) {
    Player ann = join(), ben = join();
    pair(ann, ben);
    for (Player* player : {&ann, &ben}) {
        const json::object loaded = load(*player);
        EXPECT_EQ(loaded.at("match").at("gameState"), quill::MatchState::MULLIGAN);
        EXPECT_EQ(loaded.at("matchData").at("startingPicks").at(player->id()).get_array().size(),
                  4u);
        enter(*player);
    }
    EXPECT_EQ(hear(ann, "startPicksBeginTimer").at("matchId"), json::value(ann.match));
    say(*ann.game, {{"route", "replaceStartingPicks"}, {"replaceList", {1, 0, 0, 0}}});
    EXPECT_EQ(hear(ann, "startPicksComplete").at("gameState"), quill::MatchState::MULLIGAN);
    say(*ben.game, {{"route", "replaceStartingPicks"}, {"replaceList", {0, 0, 0, 0}}});
    const json::object picked = hear(ben, "startPicksComplete");
    EXPECT_EQ(picked.at("gameState"), quill::MatchState::STARTING);
    EXPECT_EQ(hear(ann, "startPicksComplete").at("forUser"), json::value(ben.id()));
    EXPECT_EQ(decipher(picked.at("opponentReady").at("deck")).at("owner"), json::value(ann.id()));

    enter(ann);
    const json::object begin = hear(ann, "gameBegin");
    EXPECT_FALSE(begin.at("randomEnemyList").get_array().empty());
    enter(ben);
    EXPECT_EQ(hear(ben, "gameBegin").at("randomCardList"), begin.at("randomCardList"));
    const json::object now = load(ann);
    EXPECT_EQ(now.at("match").at("gameState"), quill::MatchState::MAIN);
    const char* first = firstOf(ann.match) == ann.id() ? "player1_maxGold" : "player2_maxGold";
    EXPECT_EQ(now.at("matchData").at(first), 1);
    EXPECT_EQ(now.at("matchData"), load(ben).at("matchData"));

    say(*ann.game, {{"route", "sendRealtimeEmote"}, {"emoteId", "greetings"}});
    const json::object emote = hear(ben, "enemyEmote");
    EXPECT_EQ(emote.at("from"), json::value(ann.id()));
    EXPECT_EQ(emote.at("emoteId"), "greetings");
}

TEST_F(MatchesTest, SendsTheComputerSoonWhereNobodyElseIs) {
    Player ann = join();
    queue(ann);
    advance(3);
    EXPECT_EQ(ann.game->routes(), "matchmakingMessage");
    Player ben = join();
    queue(ben);
    advance(12);
    EXPECT_EQ(ben.game->routes(), "") << "somebody else may still come";
    advance(4);
    EXPECT_EQ(ben.game->routes(), "matchmakingMessage");
}

TEST_F(MatchesTest, MeetsAnotherOpponentEachTimeAndBeginsByChance) {
    server.seed = 1;
    server.start();
    Player ann = join();
    Accounts(server.database(), clock).setName(ann.id(), "philippa");
    std::vector<std::string> decks;
    std::set<std::string> names, beginners;
    for (int i = 0; i < 12; ++i) {
        queue(ann);
        ann.match = hear(ann, "matchmakingMessage").at("matchId").get_string();
        const auto begin = server.rooms().store().find(ann.match)->begin;
        const json::value& computer = begin.matchData.at("userInfo").at("computer");
        decks.emplace_back(computer.at("deckId").as_string());
        names.emplace(begin.match.at("names").at("computer").as_string());
        beginners.insert(firstOf(ann.match));
        enter(ann);
        say(*ann.game, {{"route", "v2DoAction"}, {"type", "surrender"}, {"ordinal", 0}});
    }
    EXPECT_EQ(std::ranges::adjacent_find(decks), decks.end());
    EXPECT_GT(std::set(decks.begin(), decks.end()).size(), 4u);
    EXPECT_FALSE(names.contains("Philippa"));
    EXPECT_EQ(beginners.size(), 2u);
}

TEST_F(MatchesTest, BeginsWithoutAPlayerWhoDoesNotCome) {
    Player ann = join(), ben = join();
    pair(ann, ben);
    load(ann);
    enter(ann);
    say(*ann.game, {{"route", "replaceStartingPicks"}, {"force", true}});
    EXPECT_EQ(hear(ann, "startPicksBeginTimer").at("turnExpiresIn"), 45) << "not at once";
    advance(45);
    say(*ann.game, {{"route", "replaceStartingPicks"}, {"force", true}});
    EXPECT_EQ(hear(ann, "startPicksComplete").at("forUser"), json::value(ann.id()));
    enter(ann);
    EXPECT_FALSE(hear(ann, "gameBegin").at("randomEnemyList").get_array().empty());
}

TEST_F(MatchesTest, TellsAChallengerWhenNoAnswerWillCome) {
    Player ann = join();
    Player ben = join();
    befriend(ann, ben);
    const auto comeBack = [&](const char* run) {
        ben.game = connect(server.ports.game);
        logIn(*ben.game, ben.account, run);
    };
    const auto challenge = [&] { this->challenge(ann, ben); };
    const auto refusal = [&] { return hear(ann, "enterQueueFailed").at("reason"); };
    challenge();
    EXPECT_EQ(hear(ben, "receivedMatchRequest").at("fromUser"), json::value(ann.id()));
    // A program that was started anew shows the question again.
    comeBack("run2");
    EXPECT_EQ(hear(ben, "receivedMatchRequest").at("fromUser"), json::value(ann.id()));
    say(*ben.game, {{"route", "v2RequestMatch"}, {"deck", "gone"}, {"opponent", ann.id()}});
    EXPECT_EQ(hear(ben, "receivedMatchRequest").at("fromUser"), json::value(ann.id()))
        << "ben needs another deck";
    ben.game.reset();
    EXPECT_EQ(refusal(), "opponentAway");
    challenge();
    EXPECT_EQ(refusal(), "opponentAway");
    comeBack("run3");
    challenge();
    say(*ben.game, {{"route", "declineRequest"}, {"requestFrom", ann.id()}});
    hear(ann, "matchRequestDeclined");
    challenge();
    EXPECT_EQ(refusal(), "opponentDeclined");
    advance(60);
    say(*ben.game, {{"route", "v2RequestMatch"}, {"deck", "gutter_crew"}, {"opponent", ann.id()}});
    hear(ann, "receivedMatchRequest");
    ben.game.reset();
    hear(ann, "matchRequestOver");
    comeBack("run4");
    challenge();
    say(*ben.game, {{"route", "practiceMatch"}, {"deck", "margin_guard"}});
    EXPECT_EQ(refusal(), "opponentBusy");
}

TEST_F(MatchesTest, GivesFriendsTimeToComeBackToAServerThatHasBegunAnew) {
    const ::test::Folder folder;
    server.file = folder.path / "server.db";
    server.start();
    Player ann = join();
    Player ben = join();
    befriend(ann, ben);
    server.start();
    const auto returning = [&](Player& one) {
        one.account = comeBack(one.account);
        one.game = connect(server.ports.game);
        logIn(*one.game, one.account);
    };
    returning(ann);
    challenge(ann, ben);
    EXPECT_EQ(hear(ann, "enterQueueFailed").at("reason"), "opponentAway") << "he never came";
    server.start();
    returning(ann);
    challenge(ann, ben);
    returning(ben);
    EXPECT_EQ(hear(ben, "receivedMatchRequest").at("fromUser"), json::value(ann.id()));
}

// Each question that comes or goes takes a moment in which no tap counts.
TEST_F(MatchesTest, DisturbsNobodyWithoutEndByChallengesThatAreTakenBack) {
    Player ann = join(), ben = join(), cid = join(), dan = join();
    for (const Player* each : {&ann, &cid, &dan}) befriend(*each, ben);
    const auto takeBack = [&](Player& player) { say(*player.game, {{"route", "leaveQueue"}}); };
    const auto isAsked = [&] {
        return ben.game->routes().find("receivedMatchRequest") != std::string::npos;
    };
    for (int i = 0; i < 3; ++i) {
        challenge(ann, ben);
        EXPECT_TRUE(isAsked()) << "somebody may change their mind";
        takeBack(ann);
        advance(1);
    }
    int questions = 0;
    for (int i = 0; i < 600; ++i, advance(0.1)) {
        for (Player* each : {&ann, &cid}) {
            challenge(*each, ben);
            questions += isAsked();
            takeBack(*each);
        }
    }
    EXPECT_LT(questions, 15) << "in a minute";
    challenge(dan, ben);
    while (hear(ben, "receivedMatchRequest").at("fromUser") != json::value(dan.id())) {
    }
}

TEST_F(MatchesTest, HurriesNobodyWhoPractises) {
    Player ann = join();
    say(*ann.game, {{"route", "practiceMatch"}, {"deck", "margin_guard"}});
    ann.match = hear(ann, "matchmakingMessage").at("matchId").get_string();
    load(ann);
    enter(ann);
    advance(60);
    say(*ann.game, {{"route", "replaceStartingPicks"}, {"force", true}});
    EXPECT_EQ(load(ann).at("match").at("gameState"), quill::MatchState::MULLIGAN);
}

TEST_F(MatchesTest, CallsOffAMatchThatNobodyWantsAnyMore) {
    Player ann = join();
    for (const bool hasCome : {false, true}) {
        say(*ann.game, {{"route", "practiceMatch"}, {"deck", "margin_guard"}, {"wishId", "w1"}});
        ann.match = hear(ann, "matchmakingMessage").at("matchId").get_string();
        say(*ann.game, {{"route", "leaveQueue"}, {"wishId", "another"}});
        EXPECT_EQ(server.rooms().unfinished(ann.id()).size(), 1U);
        if (hasCome) enter(ann);
        say(*ann.game, {{"route", "leaveQueue"}, {"wishId", "w1"}});
        EXPECT_EQ(server.rooms().unfinished(ann.id()).size(), hasCome ? 1U : 0U);
    }
}

TEST_F(MatchesTest, LetsTheComputerPlayOnAfterTheServerWasKilled) {
    const Folder folder;
    server.file = folder.path / "server.db";
    server.start();
    Player ann = join();
    say(*ann.game, {{"route", "practiceMatch"}, {"deck", "margin_guard"}});
    ann.match = hear(ann, "matchmakingMessage").at("matchId").get_string();
    enter(ann);
    say(*ann.game, {{"route", "replaceStartingPicks"}, {"replaceList", json::array()}});
    hear(ann, "startPicksComplete");
    advance(1);
    const auto board = [&]() -> const quill::MatchData& {
        return server.rooms().find(ann.match)->state();
    };
    ASSERT_EQ(board().turn, ann.id());
    const std::int32_t turn = board().turnCount;
    const std::string state = platform::writeJson(board().getRemoteValidationState());
    say(*ann.game, {{"route", "v2DoAction"},
                    {"type", "endTurn"},
                    {"turnCount", turn},
                    {"ordinal", 0},
                    {"hash", platform::toBase64(state)}});
    hear(ann, "v2TurnAccepted");
    server.stop();
    Database(server.file)
        .run(
            "DELETE FROM match_events WHERE number > (SELECT MAX(number) FROM match_events WHERE "
            "event LIKE ?)",
            {"%\"userId\":\"" + ann.id() + "\"%"});
    server.start();
    EXPECT_EQ(board().turn, "computer");
    advance(1);
    EXPECT_EQ(board().turn, ann.id());
}

TEST_F(MatchesTest, SaysWhereTheBoardsPart) {
    Player ann = join(), ben = join();
    begin(ann, ben);
    enter(ann);
    const quill::MatchData& board = server.rooms().find(ann.match)->state();
    std::string state = platform::writeJson(board.getRemoteValidationState());
    state.replace(state.find("\"castle"), 7, "\"cattle");
    say(*(board.turn == ann.id() ? ann : ben).game, {{"route", "v2DoAction"},
                                                     {"type", "endTurn"},
                                                     {"turnCount", board.turnCount},
                                                     {"ordinal", 0},
                                                     {"hash", platform::toBase64(state)}});
    EXPECT_NE(server.log().find("\"cattle"), std::string::npos);
    EXPECT_NE(server.log().find("\"castle"), std::string::npos);
}

TEST_F(MatchesTest, ChoosesTheComputersHandWheneverThatIsMissing) {
    const Folder folder;
    server.file = folder.path / "server.db";
    server.start();
    Player ann = join();
    say(*ann.game, {{"route", "practiceMatch"}, {"deck", "margin_guard"}});
    ann.match = hear(ann, "matchmakingMessage").at("matchId").get_string();
    server.stop();
    Database(server.file).run("DELETE FROM match_events");
    server.start();
    ann = {ann.account, connect(server.ports.game), ann.match};
    logIn(*ann.game, ann.account);
    enter(ann);
    say(*ann.game, {{"route", "replaceStartingPicks"}, {"replaceList", json::array()}});
    EXPECT_EQ(hear(ann, "startPicksComplete").at("gameState"), quill::MatchState::STARTING);
}

TEST_F(MatchesTest, LosesNothingButTheMatchThatWasDamaged) {
    const struct {
        const char* what;
        const char* damage;
        std::size_t left;
    } rows[] = {
        {"its log", "UPDATE match_events SET event = '[' || event WHERE number = 1", 0},
        {"an action", "UPDATE match_events SET event = '{\"kind\": \"action\"}'", 0},
        {"its beginning", "UPDATE matches SET begin = substr(begin, 9)", 0},
        {"the content, which is packed", "UPDATE versions SET reply = x'789c00'", 1},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.what);
        const Folder folder;
        server.file = folder.path / "server.db";
        server.start();
        Player ann = join(), ben = join();
        begin(ann, ben);
        server.stop();
        Database(server.file).run(row.damage);
        server.start();
        ann = {ann.account, connect(server.ports.game), {}};
        logIn(*ann.game, ann.account);
        const std::string login = "_sys_id=" + ann.id() + "&_sys_token=" +
                                  std::string(ann.account.at("token").get_string());
        const auto start = get("getStartupData", login).at("response");
        EXPECT_EQ(start.at("matches").get_array().size(), row.left);
        say(*ann.game, {{"route", "practiceMatch"}, {"deck", "margin_guard"}});
        EXPECT_EQ(server.rooms().store().unfinished(ann.id()).size(), row.left + 1);
    }
}

TEST_F(MatchesTest, WaitsOnceForWhoeverHasLeft) {
    Player ann = join(), ben = join();
    begin(ann, ben);
    enter(ben);
    hear(ben, "gameBegin");
    ann.game.reset();
    const auto board = [&]() -> const quill::MatchData& {
        return server.rooms().find(ben.match)->state();
    };
    const auto endSilence = [&](int ordinal) {
        advance(100);
        say(*ben.game, {{"route", "v2ForceSwitchTurn"}, {"expectedOrdinal", ordinal}});
        return std::string(hear(ben, "v2Action").at("action").at("type").get_string());
    };
    EXPECT_EQ(endSilence(0), "endTurn");
    const std::string state = platform::writeJson(board().getRemoteValidationState());
    say(*ben.game, {{"route", "v2DoAction"},
                    {"type", "endTurn"},
                    {"turnCount", board().turnCount},
                    {"ordinal", 0},
                    {"hash", platform::toBase64(state)}});
    hear(ben, "v2TurnAccepted");
    EXPECT_EQ(endSilence(1), "surrender");
    EXPECT_EQ(server.rooms().find(ben.match)->winner(), ben.id());
}

// The first of two actions got lost, and the client has loaded the match anew since.
TEST_F(MatchesTest, ForgetsActionsOfABoardThatTheClientHasGivenUp) {
    Player ann = join(), ben = join();
    begin(ann, ben);
    const auto act = [&](const char* type, int ordinal) {
        say(*ann.game, {{"route", "v2DoAction"}, {"type", type}, {"ordinal", ordinal}});
    };
    act("surrender", 1);
    EXPECT_EQ(hear(ann, "getPreviousActions").at("fromOrdinal"), 0);
    load(ann);
    // The client answers before it hears the new board.
    say(*ann.game, {{"route", "v2DoAction"},
                    {"type", "surrender"},
                    {"ordinal", 0},
                    {"backlogRequestId", "a"}});
    act("move", 0);  // which the rules refuse
    EXPECT_EQ(hear(ann, "actionDesync").at("matchId"), json::value(ann.match));
    EXPECT_EQ(load(ann).at("match").at("gameState"), quill::MatchState::MAIN);
}

TEST_F(MatchesTest, KeepsNothingThatNoClientWouldSay) {
    Player ann = join(), ben = join();
    pair(ann, ben);
    enter(ann);
    say(*ann.game, {{"route", "v2DoAction"}, {"ordinal", 7}, {"junk", std::string(100'000, ' ')}});
    EXPECT_TRUE(ann.game->isClosed);
}

TEST_F(MatchesTest, LeavesNobodyWithMatchesBeyondNumber) {
    Player ann = join();
    for (int i = 0; i < 12; ++i) {
        say(*ann.game, {{"route", "practiceMatch"}, {"deck", "margin_guard"}});
        hear(ann, "matchmakingMessage");
    }
    EXPECT_EQ(server.rooms().store().unfinished(ann.id()).size(), 10u);
    EXPECT_EQ(server.rooms().store().finished(ann.id()).size(), 2u);
}

/// No file can grow while it lives.
struct FullDisk {
    FullDisk() {
        std::signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &before);
        const rlimit none{0, before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &none);
    }
    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &before); }
    rlimit before{};
};

TEST_F(MatchesTest, GoesOnFromWhatWasKeptWhenTheDiskWasFull) {
    const Folder folder;
    server.file = folder.path / "server.db";
    server.start();
    Player ann = join(), ben = join();
    begin(ann, ben);
    enter(ben);
    hear(ben, "gameBegin");
    const json::object end = {{"route", "v2DoAction"}, {"type", "surrender"}, {"ordinal", 0}};
    {
        const FullDisk disk;
        say(*ann.game, end);
    }
    EXPECT_EQ(ben.game->routes(), "") << "the opponent hears of what is lost";
    hear(ann, "diskFull");
    say(*ann.game, end);
    EXPECT_EQ(hear(ben, "v2Action").at("action").at("type"), "surrender");
}

TEST_F(MatchesTest, LetsPlayersGiveUpWhicheverTurnTheyStillSee) {
    Player ann = join(), ben = join();
    begin(ann, ben);
    say(*ben.game,
        {{"route", "v2DoAction"}, {"type", "surrender"}, {"ordinal", 0}, {"turnCount", -1}});
    advance(0.5);
    const json::value match = load(ann).at("match");
    EXPECT_EQ(match.at("gameState"), quill::MatchState::FINISHED);

    say(*ann.game, {{"route", "getReplayList"}});
    const json::value replay = hear(ann, "getReplayListResult").at("replays").at(0);
    const bool isFirst = match.at("player1") == json::value(ann.id());
    EXPECT_EQ(replay.at("player1").at("hasWon"), isFirst);
    EXPECT_EQ(replay.at("player2").at("hasWon"), !isFirst);
    EXPECT_EQ(replay.at(isFirst ? "player2" : "player1").at("name"),
              json::value(quill::Match().oppName()));
}

}  // namespace
}  // namespace server::test

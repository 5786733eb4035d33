/*
 * Plays whole matches through a server and checks what they leave behind: quests, points,
 * experience, ladder stars, seasons and the computer's strength. The fixture keeps two players
 * logged in, with games[0] as Ann's socket and games[1] as Ben's. A test begins a match, lets time
 * pass or ends it, then redeems it as Ann and looks at the answer, at the messages gathered in
 * heard or at the database. Time moves in two ways: advance() lets it run on, while setWallTime()
 * makes the date jump. Economy rules are changed through rule(), which restarts the server and
 * makes new sockets.
 */
#include "rules/state/cards/PlayerSpells.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/ResourceInstance.h"
#include "server/content/LevelTable.h"
#include "server/matches/Room.h"
#include "server/matches/Rooms.h"
#include "server/matches/computer/Planner.h"
#include "server/storage/Database.h"
#include "tests/server/BelongingsTest.h"

namespace server::test {

/// Two players whose matches count from the first turn on.
class ProgressTest : public BelongingsTest {
protected:
    ProgressTest() {
        // Ben must exist before rule(), since the restart in it logs both players in.
        ben = newPlayer();
        rule({{"turnsToCount", 0}, {"secondsToCount", 0}}, "v3");
    }

    // Changes pile up in content: a test that sets only secondsToCount keeps the turnsToCount of 0
    // from the constructor. Sockets from before the call are gone afterwards.
    void rule(const json::object& changes, const char* version) {
        for (const auto& [name, value] : changes) {
            content["Economy"].at(0).as_object()[name] = value;
        }
        server.packVersion(version, platform::writeJson(content));
        restart();
    }
    void restart() {
        server.start();
        join();
        games.clear();
        // The order gives the indices their meaning, for play() and surrender() take 0 for Ann and
        // 1 for Ben.
        for (const json::object& who : {ann, ben}) {
            games.push_back(connect(server.ports.game));
            logIn(*games.back(), who);
        }
    }

    /// One of them gives up; returns the result as Ann hears it.
    json::object play(int loser) {
        advance(5);  // matches in a row have to be paid for
        for (auto& game : games) {
            game->routes();
            say(*game, {{"route", "enterQueue"}, {"deck", "margin_guard"}, {"isRanked", true}});
        }
        // Ben queues last, so his socket is the one to listen to; the match id holds for both
        // players.
        const json::value match = hear(*games[1], "matchmakingMessage").at("matchId");
        for (auto& game : games)
            say(*game, {{"route", "v2EnteredMatchRequest"}, {"matchId", match}});
        return surrender(match, loser);
    }
    // Whoever loses, it is Ann who redeems, so the result is told from her side. The loser is an
    // index into games.
    json::object surrender(const json::value& match, int loser) {
        // Emptied first, so that what a test later finds in heard, such as questComplete, belongs
        // to the end of this match.
        heard.clear();
        say(*games[loser],
            {{"route", "v2DoAction"}, {"type", "surrender"}, {"ordinal", 0}, {"turnCount", 0}});
        came = routes();
        say(*games[0], {{"route", "redeemCompleteMatch"}, {"matchId", match}});
        return hear(*games[0], "redeemMatchResult");
    }
    json::value beginPractice() {
        advance(5);
        say(*games[0], {{"route", "practiceMatch"}, {"deck", "margin_guard"}});
        return hear(*games[0], "matchmakingMessage").at("matchId");
    }
    /// Ann has a turn against the computer.
    json::value beginRankedAlone() {
        // Without Ben's socket nobody else can queue, which leaves the computer as opponent.
        // Afterwards games holds Ann alone, so play() can't be used until restart() has filled it
        // again.
        games.pop_back();
        say(*games[0], {{"route", "enterQueue"}, {"deck", "margin_guard"}, {"isRanked", true}});
        const json::value match = hear(*games[0], "matchmakingMessage").at("matchId");
        enter(match);
        return match;
    }
    // Goes in steps of 5 seconds and rounds up: wait(60) takes 12 steps, and wait(7) would last 10
    // seconds.
    void wait(double seconds) {
        for (double passed = 0; passed < seconds; passed += 5) advance(5);
    }
    json::object giveUp(const json::value& match) {
        say(*games[0], {{"route", "v2EnteredMatchRequest"}, {"matchId", match}});
        return surrender(match, 0);
    }
    // Enters as Ann, keeps her starting cards by replacing none, and lets the clock run until it
    // is her turn. The loop has no other end, so the match must still be going on.
    Room& enter(const json::value& match) {
        say(*games[0], {{"route", "v2EnteredMatchRequest"}, {"matchId", match}});
        say(*games[0], {{"route", "replaceStartingPicks"}, {"replaceList", json::array()}});
        Room& room = *server.rooms().find(quill::toPlainText(match));
        while (room.state().turn != id()) advance(0.1);
        return room;
    }
    /// Ends Ann's turns at once, as a script does, until her castle falls.
    json::object idle(const json::value& match) {
        enter(match);
        // One that is over may go at any moment.
        const auto room = [&]() -> Room& {
            return *server.rooms().find(quill::toPlainText(match));
        };
        // The step of 0.1 seconds also runs after a continue, which gives the computer time for
        // its own turn. Ordinals count Ann's actions alone, from 0 upwards.
        for (int turns = 0; room().winner().empty(); advance(0.1)) {
            const quill::MatchData& board = room().state();
            if (board.turn != id()) continue;
            // Taken from the server's own board right before the action, as each turn changes the
            // state that the hash stands for.
            const std::string hash =
                platform::toBase64(platform::writeJson(board.getRemoteValidationState()));
            room().act(id(), {{"type", "endTurn"},
                              {"turnCount", board.turnCount},
                              {"ordinal", turns++},
                              {"hash", hash}});
        }
        say(*games[0], {{"route", "redeemCompleteMatch"}, {"matchId", match}});
        return hear(*games[0], "redeemMatchResult");
    }
    /// Ann plays a card, and the computer gives up.
    void win(const json::value& match) {
        Room& room = enter(match);
        // With 9 in each purse, cards aren't held back by what is left to spend.
        for (const auto& purse : room.state().getResources()) purse->amount = 9;
        int ordinal = 0;
        for (const auto& hand : room.state().getSpells()) {
            // Loops over a copy, because playing a card may change the hand while the loop is
            // still on it.
            for (const quill::HandCard& card : std::vector(hand->getList())) {
                room.act(id(), {{"type", "useSpell"},
                                {"spell", card->name},
                                {"cardId", card->id},
                                {"target", "13,12"},
                                {"turnCount", room.state().turnCount},
                                {"ordinal", ordinal++}});
            }
        }
        // Ends the match in the room itself. Nothing is redeemed here, so what a test sees next
        // comes from the end of the match alone.
        room.surrender("computer");
    }

    // In milliseconds, as setWallTime() takes them; an hour is A_DAY / 24.
    static constexpr std::int64_t A_DAY = 24LL * 3600 * 1000;
    // Sets the date before the login, so that whatever a login settles, such as an ended season,
    // is reckoned by the new date. The login data in ann are replaced, while the sockets in games
    // stay as they are.
    void logInAt(std::int64_t date) {
        clock.setWallTime(date);
        ann = comeBack(ann);
        join();
    }

    std::int64_t stars(const json::object& player) {
        return server.database().number("SELECT points FROM ladder WHERE account = ?",
                                        {std::string_view(player.at("id").get_string())});
    }

    // Puts a space after each name, the last one too. So the number of spaces is the number of
    // quests, and a search for "first_pages " can't match the beginning of a longer name.
    std::string names(const json::object& list) {
        std::string names;
        for (const json::value& quest : list.at("quests").get_array()) {
            names += std::string(quest.at("name").get_string()) + " ";
        }
        return names;
    }
    std::string quests() { return names(request("getQuests", {}, "updateQuests")); }

    json::object ben;
    std::vector<std::unique_ptr<Socket>> games;
};

TEST_F(ProgressTest, AQuestIsCountedPaidOnceAndToldUntilItWasSeen) {
    EXPECT_THAT(quests(), testing::HasSubstr("noob_practice "));
    giveUp(beginPractice());
    EXPECT_EQ(heard["questUpdate"].at("quantityComplete"), 1);
    EXPECT_EQ(heard["questUpdate"].at("tellsEnd"), true) << "the board may not yet have shown it";
    EXPECT_EQ(heard["questComplete"].at("cpAmount"), 80);
    // The 80 are the cpAmount of the quest. The same sum at the end of the test shows that telling
    // of the quest again doesn't pay it again.
    EXPECT_EQ(points(), 200 + 8 + 80);
    const std::string next = quests();
    EXPECT_THAT(next, testing::HasSubstr("first_pages "));
    EXPECT_THAT(next, testing::Not(testing::HasSubstr("noob_practice ")));
    join();
    ASSERT_TRUE(heard.contains("questComplete")) << "nobody has seen it";
    // The _key names the message that was seen; once it is confirmed, the next join() no longer
    // brings it.
    say(*meta, {{"route", "rewardReceived"}, {"key", heard["questComplete"].at("_key")}});
    join();
    EXPECT_FALSE(heard.contains("questComplete"));
    EXPECT_EQ(points(), 200 + 8 + 80);
}

TEST_F(ProgressTest, QuestsComeWithTheDayAreReplacedOnceADayAndBought) {
    // Asks the server anew at each call and counts the spaces that names() puts after the quests.
    const auto count = [&] { return std::ranges::count(quests(), ' '); };
    EXPECT_EQ(count(), 2);
    EXPECT_EQ(request("buyQuest", {}, "buyQuestResult").contains("error"), false);
    EXPECT_EQ(std::ranges::count(names(heard["updateQuests"]), ' '), 3);
    EXPECT_EQ(request("buyQuest", {}, "buyQuestResult").at("error"), "notForSale") << "no room";
    const std::string before = quests();
    const auto replace = [&](const std::string& name) {
        return names(request("deleteQuest", {{"questName", name}}, "updateQuests"));
    };
    EXPECT_EQ(replace("noob_practice"), before) << "it can't be replaced";
    std::string other = before.substr(0, before.find(' '));
    // "noob_practice " has 14 characters, so the second name begins at 14. If that is
    // "first_pages", the next space is at 25 and the length is 25 - 14 = 11.
    if (other == "noob_practice") other = before.substr(14, before.find(' ', 14) - 14);
    const std::string after = replace(other);
    EXPECT_THAT(after, testing::Not(testing::HasSubstr(other + " ")));
    EXPECT_EQ(std::ranges::count(after, ' '), 3);
    // A request sent twice gets the answer of the first time and doesn't replace a second quest,
    // though the one replacement of the day is used up.
    EXPECT_EQ(names(repeat("updateQuests")), after) << "the same request";
    EXPECT_FALSE(heard["updateQuests"].at("canDelete").as_bool());
}

TEST_F(ProgressTest, AWrongDateTakesNoStars) {
    struct Login {
        // Counted from the beginning of the test and not from the login before, so a smaller
        // number than in the previous login means that the clock went back.
        int day;
        // What Ann has after this login, having begun the row with 700. An ended season halves it
        // and drops the fraction: 700, 350, 175, 87. However many months she was away, one login
        // halves it once.
        int stars;
    };
    // The month ends with the sixteenth day from now.
    const struct {
        const char* name;
        std::vector<Login> logins;
    } rows[] = {
        {"away for months", {{100, 350}, {140, 175}}},
        {"behind", {{-25, 700}, {0, 700}, {20, 350}}},
        {"months behind", {{-100, 700}, {0, 700}, {20, 350}, {50, 175}}},
        {"behind after the end of a month", {{20, 350}, {10, 700}, {20, 350}, {50, 175}}},
        {"far behind after that", {{20, 350}, {-9999, 350}, {20, 350}, {50, 175}}},
        {"ahead", {{25, 350}, {0, 700}, {20, 350}, {50, 175}}},
        {"years ahead", {{2000, 350}, {0, 700}, {20, 350}}},
        {"twice ahead", {{20, 350}, {50, 175}, {0, 700}, {20, 350}, {50, 175}, {80, 87}}},
        {"twice ahead, then away", {{20, 350}, {50, 175}, {0, 700}, {50, 350}, {0, 700}}},
        {"ahead after months away", {{100, 350}, {140, 175}, {20, 350}}},
        {"ahead, behind and ahead again", {{25, 350}, {-25, 700}, {25, 350}, {0, 700}}},
        {"put back by a little", {{17, 350}, {16, 350}, {17, 350}}},
    };
    const std::int64_t now = clock.wallTime();
    // Gives Ann her row in the ladder, which the query below and the updates in the loop need.
    play(0);
    const Row place = *server.database().row("SELECT season FROM ladder WHERE account = ?", {id()});
    for (const auto& row : rows) {
        // Each row starts from the same season and without ended ones, or the logins of the row
        // before would decide what is given back.
        server.database().run("DELETE FROM ended_seasons");
        server.database().run("UPDATE ladder SET points = 700, season_best = 8, season = ?",
                              {place.number(0)});
        for (const Login& login : row.logins) {
            advance(5);
            logInAt(now + login.day * A_DAY);
            EXPECT_EQ(stars(ann), login.stars) << row.name << ", day " << login.day;
        }
    }
}

TEST_F(ProgressTest, ADateThatWasWrongForAnEveningBlocksNothing) {
    // Moves on from the present date of the clock, so 365 and then -365 lead back to where it
    // began.
    const auto logIn = [&](int days) { logInAt(clock.wallTime() + days * A_DAY); };
    const auto open = [&] {
        const json::value status =
            request("openPack", {{"itemName", "mini_pack"}, {"id", -99}}, "packOpenResult")
                .at("status");
        say(*meta, {{"route", "userSawPackOpened"}, {"packName", "mini_pack"}, {"packId", -99}});
        return status;
    };
    const auto season = [&] {
        return server.database().row("SELECT season FROM ladder WHERE account = ?", {id()});
    };
    // Without a ranked match there would be no row for season() to read.
    play(1);
    const std::int64_t now = season()->number(0);
    logIn(365);
    // Seasons are numbered by the month: a year ahead is 12 more.
    EXPECT_EQ(season()->number(0), now + 12);
    EXPECT_EQ(open(), "success");
    // Asks for quests while the date is a year ahead, so that a time for the next quest reckoned
    // from that date would show up in the last check.
    quests();
    logIn(-365);
    EXPECT_EQ(season()->number(0), now);
    // The pack opened a year ahead doesn't count against today, but the one opened now does, hence
    // "notYet" for the next.
    EXPECT_EQ(open(), "success");
    EXPECT_EQ(open(), "notYet");
    quests();
    EXPECT_LE(quill::toReal(platform::member(heard["updateQuests"], "nextQuestTime")), 24 * 3600);
}

TEST_F(ProgressTest, RankedMatchesMoveBothPlayersAndASeasonEndsForWhoeverWasAway) {
    const json::object won = play(1).at("rankedData").get_object();
    EXPECT_EQ(won.at("scoreEarned"), 20);
    EXPECT_EQ(won.at("prevBadgeLevel"), 0);
    EXPECT_EQ(won.at("newBadgeLevel"), 1);
    // With the first win and the one below, these make five wins of 20 stars: the 100 that bring
    // the second badge.
    for (int i = 0; i < 3; ++i) play(1);
    const json::object risen = play(1).at("rankedData").get_object();
    EXPECT_EQ(risen.at("scoreUpdate"), 100);
    EXPECT_EQ(risen.at("newBadgeLevel"), 2);
    EXPECT_TRUE(risen.at("winStreak").as_bool());
    join();
    EXPECT_EQ(heard["rankedResults"].at("matchId"), risen.at("matchId")) << "nobody has seen it";
    const json::object lost = play(0).at("rankedData").get_object();
    EXPECT_EQ(lost.at("scoreUpdate"), 100) << "low ranks lose nothing";
    EXPECT_FALSE(lost.contains("newBadgeLevel"));
    const json::value ranks = post(
        "getMultipleRanks", proof(ann, {{"userIds", json::array{ben.at("id")}}, {"type", "live"}}));
    // Ben lost five times at the bottom without going below 0, then won once: 20.
    EXPECT_EQ(ranks.at("response").at(0).at("score"), 20);

    server.database().run("INSERT INTO friends VALUES (?, ?, 0)",
                          {id(), std::string_view(ben.at("id").get_string())});
    const json::value ofFriend = request("getFriends", {}, "updateFriendsv2").at("list").at(0);
    EXPECT_EQ(ofFriend.at("rank"), 1);
    EXPECT_EQ(ofFriend.at("points_live"), 20);

    const std::int64_t before = points();
    logInAt(clock.wallTime() + 62 * A_DAY);
    json::object place = request("getUserRankData", {}, "userRankData");
    // From 100 stars. The 62 days reach past two month ends, yet one login takes one half.
    EXPECT_EQ(place.at("points_live"), 50) << "one half, though two seasons are over";
    EXPECT_EQ(place.at("highestBadgeLevel_live"), 2);
    // The ended season pays 20 points, and the join() that follows adds nothing.
    EXPECT_EQ(points(), before + 20);
    join();
    EXPECT_EQ(points(), before + 20);

    logInAt(clock.wallTime() - 62 * A_DAY);
    // A better season_best might earn more, so a second payment for the season would be noticed
    // when the date goes forward again.
    server.database().run("UPDATE ladder SET season_best = 13");
    logInAt(clock.wallTime() + 62 * A_DAY);
    EXPECT_EQ(points(), before + 20) << "it is the same season";
}

TEST_F(ProgressTest, TheComputerGrowsWithThePlayer) {
    // Reads the value that a new match was given, then gives that match up. Each check thus also
    // adds a defeat by surrender, which must leave the next value as it was.
    const auto newness = [&] {
        const json::value match = beginPractice();
        const int state = server.rooms().find(quill::toPlainText(match))->record().newness;
        giveUp(match);
        return state;
    };
    EXPECT_EQ(newness(), MOST_HANDICAP);
    EXPECT_EQ(newness(), MOST_HANDICAP) << "it can't be gentler";
    // The match is won but not redeemed, and the very next one is already 3 harder.
    win(beginPractice());
    EXPECT_EQ(newness(), MOST_HANDICAP - 3) << "nobody has touched the castle";
    EXPECT_EQ(newness(), MOST_HANDICAP - 3) << "not for those who give up";
    idle(beginPractice());
    EXPECT_EQ(newness(), MOST_HANDICAP - 3) << "nor for those who do nothing";
}

TEST_F(ProgressTest, MatchesThatTakeNoTimeBringNothing) {
    const auto amount = [](const json::object& result) {
        return result.at("expData").at("amount").to_number<int>();
    };
    // The seconds pass between the beginning of the match and the surrender, so they are what
    // decides whether it counts against secondsToCount.
    const auto experience = [&](double seconds) {
        const json::value match = beginPractice();
        wait(seconds);
        return amount(giveUp(match));
    };
    rule({{"secondsToCount", 60}, {"mostExperienceADay", 100}}, "v4");
    EXPECT_EQ(experience(5), 0);
    EXPECT_EQ(amount(idle(beginPractice())), 0) << "though a castle fell";
    // Both matches run through the same 60 seconds. The first to be redeemed uses them up, and the
    // second gets nothing for them.
    const json::value one = beginPractice(), other = beginPractice();
    wait(60);
    // An hour back on the wall clock doesn't shorten the match: its length must not be taken from
    // the date while the server keeps running.
    clock.setWallTime(clock.wallTime() - A_DAY / 24);  // the network has set it
    EXPECT_EQ(amount(giveUp(one)), 40);
    EXPECT_EQ(amount(giveUp(other)), 0) << "it was the same minute";
    EXPECT_EQ(experience(60), 40);
    // 40 + 40 + 20 reaches the 100 of mostExperienceADay, so the last match is paid in part. A day
    // later the full 40 come again.
    EXPECT_EQ(experience(60), 20) << "there is an end to it each day";
    clock.setWallTime(clock.wallTime() + A_DAY);
    EXPECT_EQ(experience(60), 40);
}

TEST_F(ProgressTest, AMatchFromYesterdayCountsAlsoWhenTheServerHasJustBegunAnew) {
    rule({{"secondsToCount", 60}}, "v4");
    const json::value match = beginPractice();
    clock.setWallTime(clock.wallTime() + A_DAY);
    restart();
    // Makes sure of what the test rests on: the running clock has begun anew and can't show 60
    // seconds by itself, so the length has to come from the date.
    ASSERT_LT(clock.seconds(), 60);
    EXPECT_EQ(giveUp(match).at("expData").at("amount"), 40);
}

// Before that, whoever saw a match go badly left it, and the other one had waited for nothing.
TEST_F(ProgressTest, LeavingARankedMatchCostsADefeatAtAnyTimeAndPaysLittleForTheWait) {
    rule({{"turnsToCount", 10}, {"secondsToCount", 60}}, "v4");
    const auto gain = [&](int loser) {
        return play(loser).at("rankedData").at("scoreEarned").to_number<int>();
    };
    // These matches end before 10 turns and 60 seconds, so the winner gets 5 stars instead of the
    // 20 of a match that counts.
    EXPECT_EQ(gain(1), 5);
    server.database().run("UPDATE ladder SET points = 1500");
    EXPECT_EQ(gain(0), -15);
    EXPECT_EQ(gain(1), 5);
    EXPECT_EQ(gain(1), 5);
    // Ann has had 5 stars three times that day, and the fourth win brings none. Ben's defeat still
    // costs him his 15, as the sum at the end shows.
    EXPECT_EQ(gain(1), 0) << "friends could leave each other for ever";
    clock.setWallTime(clock.wallTime() + A_DAY);
    EXPECT_EQ(gain(1), 5);
    // Since the update to 1500 Ben has won once and lost four times: 1500 + 5 - 60 = 1445.
    EXPECT_EQ(stars(ben), 1500 + 5 - 4 * 15);
}

TEST_F(ProgressTest, NobodyLeavesARankedMatchForABetterOne) {
    const auto queue = [&](Socket& game, bool isRanked) {
        // Takes what has come so far, so that the checks below see just the answers to this
        // request.
        game.routes();
        say(game, {{"route", "enterQueue"}, {"deck", "margin_guard"}, {"isRanked", isRanked}});
    };
    for (auto& game : games) queue(*game, true);
    const json::value match = hear(*games[0], "matchmakingMessage").at("matchId");
    say(*games[0], {{"route", "v2EnteredMatchRequest"}, {"matchId", match}});
    // Queueing again during a match leads back to the same match id instead of a new opponent.
    queue(*games[0], true);
    EXPECT_EQ(hear(*games[0], "matchmakingMessage").at("matchId"), match);
    surrender(match, 0);
    queue(*games[0], true);
    // Once she has given up she may queue again, and the old match is no longer offered.
    EXPECT_EQ(games[0]->routes(), "enteredMatchQueue");
}

TEST_F(ProgressTest, ARankedMatchAgainstTheComputerIsLostByWhoeverStaysAway) {
    const json::value match = beginRankedAlone();
    // Looks the room up at each call rather than holding a reference across the long waits.
    const auto room = [&]() -> Room& { return *server.rooms().find(quill::toPlainText(match)); };
    // Closes the socket, lets the time pass and logs in on a new one, which is games[0] again.
    const auto leaveFor = [&](double seconds) {
        games.clear();
        wait(seconds);
        games.push_back(connect(server.ports.game));
        logIn(*games[0], ann);
    };
    leaveFor(300);
    EXPECT_EQ(room().winner(), "") << "lines break";
    room().describe(id());
    // 300 and 600 seconds make 900, more than the 720 that lose the match below. Nobody has won
    // yet, so absences with a return between them aren't added up.
    leaveFor(600);
    EXPECT_EQ(room().winner(), "") << "the time counts from the end of a turn";
    room().describe(id());
    leaveFor(720);
    EXPECT_EQ(room().winner(), "computer");
    // A finished match stays in the start data until its result is redeemed, so the player is led
    // to it.
    EXPECT_EQ(startData().at("matches").get_array().size(), 1u) << "and they hear of it";
    say(*games[0], {{"route", "redeemCompleteMatch"}, {"matchId", match}});
    EXPECT_TRUE(hear(*games[0], "redeemMatchResult").at("isDeserted").as_bool());
}

TEST_F(ProgressTest, TheComputerWaitsForWhoeverHasYetToComeBackAfterAStart) {
    const json::value match = beginRankedAlone();
    const auto winner = [&] { return server.rooms().find(quill::toPlainText(match))->winner(); };
    restart();
    // More than the 720 seconds that lose a match otherwise. restart() has logged Ann in, but she
    // hasn't entered the match, and until then the time doesn't count against her.
    wait(800);  // at the title
    EXPECT_EQ(winner(), "");
    say(*games[0], {{"route", "v2EnteredMatchRequest"}, {"matchId", match}});
    // Entering gives her a full turn of 75 seconds, in spite of the 800 that have passed. From
    // here on, 720 seconds without a move lose the match.
    EXPECT_EQ(hear(*games[0], "syncTimers").at("turnExpiresIn"), 75);
    wait(720);
    EXPECT_EQ(winner(), "computer");
}

TEST_F(ProgressTest, PlayersOfLikeStrengthMeetAtOnceAndOthersWhenNobodyElseComes) {
    const auto isCalled = [&] {
        return games[1]->routes().find("matchmakingMessage") != std::string::npos;
    };
    // Puts Ann at 1000 stars while Ben has yet to play a ranked match, so the two are far apart.
    server.database().run("INSERT INTO ladder VALUES (?, 1000, 11, 999999, 11, 0)", {id()});
    for (auto& game : games) {
        say(*game, {{"route", "enterQueue"}, {"deck", "margin_guard"}, {"isRanked", true}});
    }
    // After 3 seconds they are still kept apart, and after 6 they are matched, so the limit lies
    // between the two.
    advance(3);
    EXPECT_FALSE(isCalled());
    advance(3);
    EXPECT_TRUE(isCalled());
}

TEST_F(ProgressTest, WhoeverWasAwayAtTheEndOfAMatchIsLedBackToItUntilTheyKnowTheResult) {
    // Counts the matches that the start data lead back to: one while it runs, still one when it is
    // over, none once the result is redeemed.
    const auto waiting = [&] { return startData().at("matches").get_array().size(); };
    EXPECT_EQ(waiting(), 0u);
    say(*games[0], {{"route", "practiceMatch"}, {"deck", "margin_guard"}});
    const json::value match = hear(*games[0], "matchmakingMessage").at("matchId");
    EXPECT_EQ(waiting(), 1u);
    server.rooms().find(std::string(match.get_string()))->surrender("computer");
    EXPECT_EQ(waiting(), 1u);
    say(*games[0], {{"route", "redeemCompleteMatch"}, {"matchId", match}});
    // The count may be asked for only after the answer has come, since it shows that the server
    // has dealt with the request.
    hear(*games[0], "redeemMatchResult");
    EXPECT_EQ(waiting(), 0u);
}

TEST_F(ProgressTest, NoMatchEndsAtTheVeryBeginningOfALevel) {
    constexpr int STEP = 20;  // of what matches bring
    const LevelTable levels(content);
    // Tries the totals 20, 40 and so on up to 19980. If a level took exactly 100, a total of 100
    // would leave 0 in the new level and fail, so level sizes in the content must avoid such sums.
    for (int experience = STEP; experience < 1000 * STEP; experience += STEP) {
        EXPECT_GT(levels.at(experience).experience, 0) << "clients would miss the new level";
    }
}

}  // namespace server::test

#include <filesystem>

#include "server/belongings/Book.h"
#include "server/storage/Database.h"
#include "tests/server/BelongingsTest.h"

namespace server::test {

/// A player who has done a bit of everything, so that the server remembers a bit of everything.
class DamageTest : public BelongingsTest {
protected:
    DamageTest() {
        for (const char* limit : {"tournamentModeLevel", "secondsToCount", "turnsToCount"}) {
            content["Economy"].at(0).as_object()[limit] = 0;
        }
        content["TournamentEvent"] = json::array{{{"name", "ever"},
                                                  {"starts", "2000/1/1"},
                                                  {"ends", "2100/1/1"},
                                                  {"tournamentMode", "draft"},
                                                  {"gamesNeededForReward", 1},
                                                  {"packReward", "tourney_pack"}}};
        server.packVersion("v3", platform::writeJson(content));
        server.start();
        join();
        ben = newPlayer();
        makeFriends();
        collect();
        playMatches();
        // What takes weeks to come by.
        for (const char* kept :
             {"former_names VALUES (?, 'annie', 1700009000)", "boosts VALUES (?, 1700009000)",
              "used_codes VALUES (?, 'SNAIL')", "done_quests VALUES (?, 'noob_practice')",
              "won_scenarios VALUES (?, 'nux_1')", "tournament_wins VALUES (?, 'ever', 2)",
              "lesson_gifts VALUES (?)", "handicaps VALUES (?, 3)",
              "left_matches VALUES (?, 19675, 1)", "ended_seasons VALUES (?, 24285, 10)",
              "match_results SELECT match, ?, 1, 2 FROM match_logs",
              "purchases VALUES (?, 'deck_slot', 1, 1700000000)",
              "seen_offers VALUES (?, 'starter', 1700000000)",
              "packs VALUES (1, ?, 'mini_pack', '{\"cards\": [\"squire\"]}')"}) {
            server.database().run(std::string("INSERT INTO ") + kept, {id()});
        }
        server.stop();
        std::filesystem::copy_file(server.file, whole);
    }

    void makeFriends() {
        post("addUsername", proof(ann, {{"username", "Ann"}}));
        post("addUsername", proof(ben, {{"username", "Ben"}}));
        const json::object cid = newPlayer();
        post("addUsername", proof(cid, {{"username", "Cid"}}));
        const auto ask = [this](const json::object& from) {
            const auto socket = connect(server.ports.meta);
            logIn(*socket, from);
            say(*socket, {{"route", "sendFriendRequest"}, {"username", "Ann"}});
        };
        ask(ben);
        ask(cid);
        say(*meta, {{"route", "handleFriendRequest"},
                    {"userId", ben.at("id")},
                    {"userName", "Ben"},
                    {"accept", true}});
        const auto chat = connect(server.ports.chat);
        logIn(*chat, ann);
        say(*chat, {{"route", "sendChatMessage"},
                    {"targetUser", ben.at("id")},
                    {"guid", "g"},
                    {"message", "Hello"}});
    }
    void collect() {
        post("setTimezone", proof(ann, {{"timezone", 1}}));
        request("getQuests", {}, "updateQuests");
        const json::value deck = decks()[0].at("_id");
        request("saveDeck",
                {{"deckId", deck},
                 {"label", "Mine"},
                 {"teams", decks()[0].at("teams")},
                 {"cardList", json::array()}},
                "saveDeckResult");
        request("openPack", {{"itemName", "mini_pack"}, {"id", -99}, {"isTimedFree", true}},
                "packOpenResult");
        request("startDraft",
                {{"currency", "cardPoints"}, {"mode", "realtime2"}, {"version", "v3"}},
                "startDraftResult");
    }
    void playMatches() {
        std::vector<std::unique_ptr<Socket>> games;
        for (const json::object& who : {ann, ben}) {
            games.push_back(connect(server.ports.game));
            logIn(*games.back(), who);
            say(*games.back(),
                {{"route", "enterQueue"}, {"deck", "margin_guard"}, {"isRanked", true}});
        }
        const json::value won = hear(*games[1], "matchmakingMessage").at("matchId");
        for (auto& game : games) {
            say(*game, {{"route", "v2EnteredMatchRequest"}, {"matchId", won}});
        }
        say(*games[1], {{"route", "v2DoAction"}, {"type", "surrender"}});
        advance(10);
        say(*games[0], {{"route", "practiceMatch"}, {"deck", "margin_guard"}});
        match = hear(*games[0], "matchmakingMessage").at("matchId").get_string();
        say(*games[0], {{"route", "v2EnteredMatchRequest"}, {"matchId", match}});
        say(*games[0], {{"route", "replaceStartingPicks"}, {"replaceList", json::array()}});
        advance(10);
    }

    struct Column {
        std::string table;
        std::string name;
        std::string type;
        bool isJson;
    };
    std::vector<Column> columns() {
        Database database(whole);
        std::vector<Column> columns;
        for (const Row& table :
             database.rows("SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE "
                           "'sqlite%'")) {
            EXPECT_TRUE(database.row("SELECT 1 FROM " + table.text(0)))
                << table.text(0) << " is empty, so nobody knows what damage does there";
            for (const Row& column :
                 database.rows("SELECT name, type FROM pragma_table_info(?)", {table.text(0)})) {
                const bool isJson = database
                                        .row("SELECT 1 FROM " + table.text(0) + " WHERE " +
                                             column.text(0) + " GLOB '[[{]*'")
                                        .has_value();
                columns.push_back({table.text(0), column.text(0), column.text(1), isJson});
            }
        }
        return columns;
    }

    /// Puts the database back as it was, but for one bit of each value in the column.
    void damage(const Column& column, double place) {
        std::filesystem::copy_file(whole, server.file,
                                   std::filesystem::copy_options::overwrite_existing);
        Database database(server.file);
        database.run("PRAGMA foreign_keys = OFF");
        database.run("PRAGMA ignore_check_constraints = ON");
        const std::string change = "UPDATE OR IGNORE " + column.table + " SET " + column.name +
                                   " = ?1 WHERE " + column.name + " = ?2";
        for (const Row& row : database.rows("SELECT DISTINCT " + column.name + " FROM " +
                                            column.table + " WHERE " + column.name + " <> ''")) {
            std::string text = row.text(0);
            if (column.type == "INTEGER") {
                const std::int64_t number = row.number(0);
                database.run(change, {number ^ (1LL << 40), number});
                continue;
            }
            text[std::size_t(double(text.size() - 1) * place)] ^= 4;
            if (column.type == "BLOB") {
                database.run(change, {Blob{text}, Blob{row.text(0)}});
            } else {
                database.run(change, {text, row.text(0)});
            }
        }
    }

    /// Ann comes back and looks at all that she had.
    void visit() {
        for (const char* data : {"getStartupData", "getStartupDecksOnly", "getStartupPacksOnly",
                                 "getSettings", "getUserStoreTrackingOnly"}) {
            get(data, query());
        }
        post("submitAuthV2",
             {{"method", "automatic"}, {"userId", ann.at("id")}, {"devicePassword", DEVICE}});
        const auto sayAll = [this](std::uint16_t port, const json::array& messages) {
            const auto socket = connect(port);
            logIn(*socket, ann);
            for (const json::value& message : messages) {
                say(*socket, message.get_object());
                advance(1);
            }
        };
        sayAll(
            server.ports.meta,
            {{{"route", "getFriends"}},
             {{"route", "informFriendsOnline"}},
             {{"route", "getQuests"}},
             {{"route", "getUserRankData"}},
             {{"route", "getDraftStatus"}},
             {{"route", "requestCurrency"}},
             {{"route", "getReplayList"}},
             {{"route", "draftPickFaction"}, {"requestId", "p1"}, {"team", "vikings"}},
             {{"route", "openPack"}, {"requestId", "o1"}, {"itemName", "mini_pack"}, {"id", 1}},
             {{"route", "openPack"}, {"requestId", "o2"}, {"itemName", "mini_pack"}, {"id", -99}},
             {{"route", "createDeck"}, {"requestId", "c1"}, {"teams", {"crusaders"}}},
             {{"route", "forfeitDraft"}, {"requestId", "f1"}, {"groupId", 1}},
             last});
        sayAll(server.ports.chat, {{{"route", "requestAllChats"}}});
        sayAll(server.ports.game, {{{"route", "getMatch"}, {"matchId", match}},
                                   {{"route", "v2EnteredMatchRequest"}, {"matchId", match}},
                                   {{"route", "v2DoAction"}, {"type", "surrender"}},
                                   {{"route", "redeemCompleteMatch"}, {"matchId", match}},
                                   {{"route", "enterQueue"}, {"deck", "margin_guard"}}});
        advance(60);
    }

    std::string match;  // that Ann has yet to finish
    json::object ben;
    std::filesystem::path whole = folder.path / "whole.db";
};

TEST_F(DamageTest, ATurnedBitCostsOneThingAndNeverTheServer) {
    for (const Column& column : columns()) {
        for (const double place : column.isJson ? std::vector{0.0, 0.5} : std::vector{0.5}) {
            SCOPED_TRACE(column.table + "." + column.name + " at " + std::to_string(place));
            damage(column, place);
            server.start();
            visit();
            const json::object newcomer = newPlayer();
            const json::value start =
                post("getStartupData", proof(newcomer)).at("response").at("userId");
            EXPECT_EQ(start, newcomer.at("id"));
            server.stop();
        }
    }
}

// Each level brings something, and somebody would be given a billion of them.
TEST_F(DamageTest, ANumberThatHasBecomeHugeHoldsUpNobody) {
    server.start();
    server.database().run("UPDATE belongings SET amount = amount + ? WHERE kind = ?",
                          {1LL << 40, Goods::EXPERIENCE});
    join();
    const auto given =
        server.database().row("SELECT max(amount) FROM belongings WHERE kind = ?", {Goods::LEVEL});
    EXPECT_LT(given->number(0), 1000);
}

}  // namespace server::test

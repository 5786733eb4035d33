/*
 * Checks emotes in both directions: what SendEmote lets the own side say and sends on, and what
 * EmoteReceiver lets through from the opponent. The fixture takes the place of the speech bubbles
 * and writes each spoken line to a log. say and hear act, advance the time and take the log out,
 * so an expectation sees just the lines of its own step.
 */
#include <gtest/gtest.h>

#include "client/core/emotes/Emotes.h"
#include "client/core/emotes/SpeechBubbles.h"
#include "client/framework/sockets/SocketService.h"
#include "rules/state/outside/GameScreen.h"
#include "tests/support/Match.h"
#include "tests/support/SocketServer.h"

namespace quill {
namespace {

class EmotesTest : public testing::Test, public SpeechBubbles {
protected:
    EmotesTest() {
        // The mappings come ahead of the get and start calls below, so that what those build can
        // be given the fixture and its screen.
        client.injector.mapInstance<SpeechBubbles>(*this);
        client.injector.mapInstance(screen);
        client.get<SocketService>().addServer("game", "127.0.0.1", {8080});
        client.get<SocketService>().startConnection("game");
        client.start<EmoteReceiver>();
        // Idle lines are found by the name of the piece. The castle has none here, on which the
        // test of the silly lines relies.
        client.setTexts({{"emote.text.oops", "Oops"},
                         {"dialog.idle.archer.1", "Ears"},
                         {"dialog.idle.squire.1", "Horse"}});
        client.match().current()->serverId = "game";
        server.heard();
    }
    void show(const Piece& piece, const std::string& text) override {
        log += piece->name() + ": " + text + "; ";
    }
    std::string say(const char* emote) {
        client.get<SendEmote>().execute(emote);
        client.advance(0.1);
        return std::exchange(log, {});
    }
    std::string hear(const json::object& message) {
        server.say(message);
        client.advance(0.1);
        return std::exchange(log, {});
    }

    // Declared before client so that it outlives it: members are destroyed in reverse order, and
    // the client's injector has been given this object.
    GameScreen screen;
    test::MatchClient client;
    test::SocketServer server{client.network, 8080};
    std::string log;
};

TEST_F(EmotesTest, AreSaidByTheCastleAndSentToTheOpponent) {
    EXPECT_EQ(say("oops"), "castle: Oops; ");
    EXPECT_EQ(server.heard(), "sendRealtimeEmote ");
    EXPECT_EQ(server.lastMessage["emoteId"], "oops");
    // Without an opponent to tell, the castle still speaks but nothing goes out.
    client.match().current()->isSinglePlayer = true;
    EXPECT_EQ(say("oops"), "castle: Oops; ");
    EXPECT_EQ(server.heard(), "");
}

TEST_F(EmotesTest, SillyLinesGoRoundAmongTheUnits) {
    EXPECT_EQ(say("__silly"), "") << "there is nobody, and the castle has no such line";
    client.unit("archer", "ann", 13, 10);
    EXPECT_EQ(say("__silly"), "archer: Ears; ");
    EXPECT_EQ(say("__silly"), "archer: Ears; ");
    // Ann's squire joins the round and is next after the archer. Ben's would say the same "Horse",
    // so a turn for it right after hers would put a second "Horse" where the archer is expected.
    client.unit("squire", "ann", 13, 11);
    client.unit("squire", "ben", 18, 11);
    EXPECT_EQ(say("__silly"), "squire: Horse; ");
    EXPECT_EQ(say("__silly"), "archer: Ears; ");
}

TEST_F(EmotesTest, OnlyTheOpponentOfThisMatchIsHeardUntilMuted) {
    const json::object oops = {{"route", "enemyEmote"},
                               {"matchId", "m1"},
                               {"from", "ben"},
                               {"emoteId", "oops"},
                               {"instanceId", nullptr}};
    // Changes one field of a message that is otherwise accepted, so each silence below has a
    // single cause: another match, Ann's own name, or somebody who isn't playing.
    const auto with = [&](const char* key, const char* value) {
        json::object message = oops;
        message[key] = value;
        return message;
    };
    EXPECT_EQ(hear(oops), "castle: Oops; ");
    EXPECT_EQ(hear(with("matchId", "m0")), "");
    EXPECT_EQ(hear(with("from", "ann")), "");
    EXPECT_EQ(hear(with("from", "eve")), "");
    client.get<MuteEmotesModel>().toggle();
    EXPECT_EQ(hear(oops), "");
    // What came while muted is lost and not kept for later: after this, one new message gives one
    // "Oops", not two.
    client.get<MuteEmotesModel>().toggle();
    EXPECT_EQ(hear(oops), "castle: Oops; ");
}

}  // namespace
}  // namespace quill

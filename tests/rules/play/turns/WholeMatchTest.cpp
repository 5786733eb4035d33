/*
 * Plays random matches to their end on one set of rules, has a second one follow by messages, and
 * compares both after each turn. An action goes to the server first; if accepted, it is turned
 * into JSON, read back and played by the follower. The chance for a turn reaches the follower
 * ahead of that turn's end, and now and then the follower is loaded anew from the server's state.
 * Forged actions are mixed in, and those the server accepts are followed like the others.
 */
#include <gtest/gtest.h>

#include "rules/play/orders/LoadSupportContext.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/ActionTypeMap.h"
#include "rules/state/actions/ObjectifyActions.h"
#include "rules/state/actions/TurnActions.h"
#include "tests/support/RandomPlayer.h"
#include "tests/support/Rules.h"

namespace quill {
namespace {

/// A match as the server plays it, and as one of the players follows it.
class WholeMatch : public testing::TestWithParam<int> {
protected:
    WholeMatch() {
        json::object state = test::matchState();
        // The state is built once and loaded twice, because the decks are random and both sides
        // must start alike.
        state["turnCount"] = 0;
        state["spellList"] = {deck("ann"), deck("ben")};
        server.load(test::matchRecord(), state);
        follower.sit("ben");
        follower.load(test::matchRecord(), state);
    }
    /// Any cards of the game.
    json::object deck(const char* owner) {
        static const json::array all = test::gameContent().at("Card").get_array();
        // Names are drawn with repeats, as nothing is taken out of the list.
        json::array cards;
        while (cards.size() < 40) cards.push_back(all[random.below(all.size())].at("spell_name"));
        return {{"owner", owner}, {"spells", cards}};
    }
    /// As it comes over the network.
    void follow(const IAction& done) {
        // A field that the message leaves out is missing for the follower too, and the boards may
        // then differ.
        const json::object message = ObjectifyActions::objectify(done);
        const Action action = ActionTypeMap::get(done.type());
        action->load(message);
        follower.send(ActionEvent::PLAY_FROM_REALTIME, action);
        follower.settle();
    }
    void passTurn() {
        // Read before the turn ends, because currentTurn changes with it. The follower needs the
        // chance before the end arrives, for the action sent to it is given only the owner.
        const std::string owner = server.match().currentTurn();
        const json::object chance = player.chance();
        follower.state().loadChance(chance, follower.state().turnCount);
        ASSERT_TRUE(server.endTurn(owner, chance));
        EndTurnAction end;
        end.owner = owner;
        follow(end);
    }
    /// The same with something in it that no client would say.
    Action forge(const IAction& wish) {
        // One field at random gets one of the values below, two of which come from the message
        // itself. Should it hit the type, there may be no action to make, and the result is null.
        json::object message = ObjectifyActions::objectify(wish);
        const auto any = [&](const json::object& object) {
            return (object.begin() + std::ptrdiff_t(random.below(object.size())))->value();
        };
        const json::array values = {any(message),
                                    any(message),
                                    nullptr,
                                    -1,
                                    1e300,
                                    "",
                                    "1",
                                    "102",
                                    "13,11",
                                    "99999,-5",
                                    "upgrade",
                                    "drawSpells",
                                    "attack",
                                    "move",
                                    true,
                                    json::array{1, 2},
                                    json::array{json::object{{"x", 13}, {"y", 11}}}};
        (message.begin() + std::ptrdiff_t(random.below(message.size())))->value() =
            values[random.below(values.size())];
        const Action forged = ActionTypeMap::get(toPlainText(message["type"]));
        if (forged) forged->load(message);
        return forged;
    }
    /// Like a client that was away for a while.
    void reload() {
        const json::object context = server.get<LoadSupportContext>().save();
        follower.load(test::matchRecord(), server.state().save(),
                      std::make_shared<json::object>(context));
    }
    void expectSameBoard() {
        ASSERT_EQ(server.errors, std::vector<std::string>());
        ASSERT_EQ(follower.errors, std::vector<std::string>());
        ASSERT_EQ(server.state().save(), follower.state().save());
    }

    // Both random sources take the test's number as their seed, so a failing match can be played
    // again.
    platform::Random random{std::uint64_t(GetParam())};
    test::Rules server;
    test::Rules follower;
    test::RandomPlayer player{server, std::uint64_t(GetParam())};
    int actions = 0;
};

TEST_P(WholeMatch, EndsAndLooksTheSameToAll) {
    server.begin();
    follower.begin();
    for (int turn = 0; server.victor().empty() && turn < 200; ++turn) {
        for (int i = 0; i < 12 && server.victor().empty(); ++i) {
            const Action wish = player.wish(server.match().currentTurn());
            if (!wish) continue;
            // A refused forgery must leave the server's state untouched, or the comparison at the
            // end of the turn fails.
            if (const Action forged = forge(*wish); forged && server.play(forged)) follow(*forged);
            if (!server.play(wish)) continue;
            ++actions;
            follow(*wish);
            if (random.below(10) == 0) reload();
        }
        if (!server.victor().empty()) break;
        passTurn();
        SCOPED_TRACE("turn " + std::to_string(server.state().turnCount));
        expectSameBoard();
        // ASSERT in a helper leaves only that helper, so the test has to stop here by itself.
        if (HasFatalFailure()) return;
    }
    EXPECT_NE(server.victor(), "");
    EXPECT_EQ(server.victor(), follower.victor());
    // Guards against matches that end before much was played; forged actions are not counted.
    EXPECT_GT(actions, 20);
}

// Seeds 0 to 3, as the end of the range is not included.
INSTANTIATE_TEST_SUITE_P(Seeds, WholeMatch, testing::Range(0, 4));

}  // namespace
}  // namespace quill

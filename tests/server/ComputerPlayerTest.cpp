#include <gtest/gtest.h>

#include "rules/play/orders/LoadSupportContext.h"
#include "rules/state/actions/ActionTypeMap.h"
#include "server/matches/ComputerPlayer.h"
#include "server/matches/computer/Planner.h"
#include "tests/support/Rules.h"

namespace server {
namespace {

using quill::Piece;

/// So much that the plan never depends on how busy the machine is.
constexpr double SECONDS = 1000;

class ComputerPlayerTest : public testing::Test {
protected:
    Situation situation() {
        return {MatchRecord::read(::test::matchRecord()), rules.state().save(),
                rules.get<quill::LoadSupportContext>().save(), rules.match().currentTurn(),
                SECONDS};
    }
    std::vector<json::object> plan() { return planTurn(situation(), content).actions; }
    /// How many of the plan's actions the board refuses.
    int play(const std::vector<json::object>& plan) {
        int refused = 0;
        for (const json::object& action : plan) {
            const auto record =
                quill::ActionTypeMap::get(quill::toPlainText(platform::member(action, "type")));
            record->load(action);
            if (rules.victor().empty() && !rules.play(record)) ++refused;
        }
        return refused;
    }

    static std::string text(const std::vector<json::object>& plan) {
        return platform::writeJson(json::array(plan.begin(), plan.end()));
    }

    std::shared_ptr<const quill::Content> content = std::make_shared<quill::Content>(
        std::make_shared<const json::object>(::test::gameContent()));
    ::test::Rules rules;
};

TEST_F(ComputerPlayerTest, TakesAWinThatNeedsSeveralPieces) {
    rules.match().getBuilding("2")->setHealth(6);
    rules.unit("griffon", "ann", 17, 11);
    rules.unit("archer", "ann", 16, 13);
    rules.unit("snail_corsair", "ben", 18, 12);  // a tempting target
    EXPECT_EQ(play(plan()), 0);
    EXPECT_EQ(rules.victor(), "ann");
}

TEST_F(ComputerPlayerTest, ClearsTheWayForTheLastBlow) {
    rules.match().getBuilding("2")->setHealth(2);
    // Two must fell the guard before the third comes near enough, though others are easier prey.
    rules.unit("snail_corsair", "ben", 18, 12);
    rules.unit("snail_corsair", "ben", 19, 12)->setHealth(2);
    rules.building("crows_nest", "ben", 19, 11)->setHealth(2);
    rules.building("crows_nest", "ben", 19, 10);
    rules.unit("magpie", "ann", 16, 10);
    rules.unit("walrus_anchor", "ann", 15, 12);
    rules.unit("walrus_anchor", "ann", 16, 12);
    EXPECT_EQ(play(plan()), 0);
    EXPECT_EQ(rules.victor(), "ann");
}

TEST_F(ComputerPlayerTest, LooksAgainWhenItBelievesThatItHasWon) {
    EXPECT_TRUE(planTurn(situation(), content).isWhole);
    rules.match().getBuilding("2")->setHealth(1);
    rules.unit("archer", "ann", 18, 12);
    EXPECT_FALSE(planTurn(situation(), content).isWhole);
}

TEST_F(ComputerPlayerTest, LooksAgainWhereSomethingWasHidden) {
    rules.give(rules.match().getBuilding("2"), "keg_under_the_page");
    EXPECT_FALSE(planTurn(situation(), content).isWhole);
}

TEST_F(ComputerPlayerTest, PlaysWhoeverDealsNoDamageHoweverGentleItIs) {
    Situation now = situation();
    now.record.newness = MOST_HANDICAP;
    for (json::value& hand : now.state["spellHand"].get_array()) {
        if (hand.at("owner") != json::value("ann")) continue;
        hand.at("cardHandWithData") = json::array{{{"id", 6}, {"name", "crows_nest"}}};
    }
    const auto plan = text(planTurn(now, content).actions);
    EXPECT_NE(plan.find("crows_nest"), plan.npos) << plan;
}

TEST_F(ComputerPlayerTest, StrikesAndMarchesHoweverGentleItIs) {
    const Piece squire = rules.unit("squire", "ann", 14, 13);
    rules.unit("archer", "ann", 14, 11);
    const Piece goose = rules.unit("deckhand", "ben", 16, 11);
    rules.unit("squire", "ann", 18, 12);
    for (int turn = 1; turn < 6; ++turn) {
        SCOPED_TRACE(turn);
        rules.state().turnCount = turn;  // which decides its moods
        Situation now = situation();
        now.record.newness = MOST_HANDICAP;
        const auto plan = text(planTurn(now, content).actions);
        EXPECT_NE(plan.find("\"" + goose->id() + "\""), plan.npos) << plan;
        EXPECT_NE(plan.find("\"" + squire->id() + "\""), plan.npos) << plan;
        EXPECT_NE(plan.find(R"("target":"2")"), plan.npos) << "spares the castle: " << plan;
    }
}

TEST_F(ComputerPlayerTest, PlansTheSameWhateverItCantSee) {
    rules.unit("archer", "ann", 15, 12);
    rules.unit("squire", "ben", 17, 12);
    const std::string expected = text(plan());
    rules.give(rules.unit("fog_gull", "ben", 16, 13), "fog");
    rules.give(rules.match().getBuilding("2"), "keg_under_the_page");
    Situation other = situation();
    other.state["summonId"] = 102;
    for (json::value& hand : other.state["spellHand"].get_array()) {
        if (hand.at("owner") == json::value("ben")) {
            hand.at("cardHandWithData").at(0).get_object()["name"] = "broadside";
        }
    }
    for (json::value& deck : other.state["spellList"].get_array()) {
        json::array& cards = deck.at("spells").get_array();
        std::reverse(cards.begin(), cards.end());
    }
    EXPECT_EQ(text(planTurn(other, content).actions), expected);
}

}  // namespace
}  // namespace server

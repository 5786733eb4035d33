/*
 * Checks whom a spell component hits, by id and in order. component() loads the area and the
 * option texts, Board::hit() asks CompGetAllTargets on behalf of Ann, and list() joins the ids
 * found. Results can depend on memory outside the component: the chance list of the turn, which a
 * pick shortens, the SpellAction, which remembers those hit, and the list of places in the hand.
 */
#include <gtest/gtest.h>

#include "rules/play/targets/CompGetAllTargets.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/cards/SpellComponent.h"
#include "tests/support/Rules.h"

namespace {

using namespace quill;
using test::Rules;

SpellComponent component(const char* area, const char* options, const char* targets = "") {
    SpellComponent made;
    made.load(
        {{"name", "hit"}, {"area", area}, {"v2TargetOptions", options}, {"targets", targets}});
    return made;
}

/// Ids of pieces, in their order.
std::string list(const Pieces& pieces) {
    std::string ids;
    for (const Piece& piece : pieces) ids += (ids.empty() ? "" : " ") + piece->id();
    return ids;
}

/// Castles 1 and 2; Ann's 101 archer, 102 squire; Ben's 103 squire, 104 deckhand, 105 tower.
struct Board : Rules {
    Board() {
        unit("archer", "ann", 14, 12);
        unit("squire", "ann", 15, 12);
        unit("squire", "ben", 16, 12);
        unit("deckhand", "ben", 17, 13);
        building("guard_tower", "ben", 18, 12);
    }
    // Without an action nothing is remembered from one call to the next, so the rows of the table
    // stay independent.
    std::string hit(const SpellComponent& by, const std::string& target, SpellAction* action = {}) {
        return list(get<CompGetAllTargets>().getAllTargets(by, "ann", target, action).targets);
    }
};

TEST(ComponentTargets, FollowTheTextsOfTheComponent) {
    // 5x1 at 16.5,12.5 covers the tiles 14 to 18 of row 12, which leaves out 104 at 17,13; 2x2
    // reaches from 16,12 to 17,13. A chain starts at a piece, so a bare tile gives nothing, and it
    // runs through units even when it may hit just buildings: from 103 over 104 to 105.
    const struct {
        const char* area;
        const char* options;
        const char* targets;
        const char* at;
        const char* hit;
    } rows[] = {
        {"1", "enemy,units", "", "103", "103"},
        {"1", "enemy,units", "", "102", ""},
        {"", "enemy,units", "", "16,12", "103"},
        {"2", "enemy,friendly,units", "", "103", "103"},
        {"4", "enemy,friendly,units", "", "103", "102 103 104"},
        {"3", "enemy,friendly,units,excludePrimary", "", "103", "102 104"},
        {"2x2", "enemy,friendly,units", "", "103", "103 104"},
        {"5x1", "", "", "16.5,12.5", "101 102 103 105"},
        {"everywhere", "", "enemy_units", "", "103 104"},
        {"everywhere", "enemy,buildings", "", "", "105"},
        {"everywhere", "", "enemy_buildings", "", "2 105"},
        {"everywhere", "", "units,creatureType:knight", "", "102 103"},
        {"everywhere", "friendly,enemy,units,creatureName:squire", "", "", "102 103"},
        {"everywhere", "friendly,enemy,units,health:min:2", "", "", "101 104"},
        {"1", "", "friendly_castle", "103", "1"},
        {"3", "castleMagnet,enemy,castle", "", "103", "2"},
        {"chain", "enemy,units,buildings", "", "103", "103 104 105"},
        {"chain", "enemy,buildings", "", "103", "105"},
        {"chain", "enemy,units", "", "16,12", ""},
    };
    Board board;
    for (const auto& row : rows) {
        EXPECT_EQ(board.hit(component(row.area, row.options, row.targets), row.at), row.hit)
            << row.area << "; " << row.options << row.targets << " at " << row.at;
    }
}

TEST(ComponentTargets, TakeChanceFromTheListOfTheTurn) {
    Board board;
    auto& chance = board.state().getRandomEnemyList(board.state().turnCount);
    board.match().getUnit("104")->setHealth(0);
    // The pick skips 104, who is dead, and the unknown 7, then takes the first 105 and removes
    // that one entry; the later 105 stays.
    chance = {"104", "7", "105", "103", "105"};
    const SpellComponent random = component("", "enemy,units,buildings,random");
    EXPECT_EQ(board.hit(random, "102"), "105") << "neither who is dead nor who never was";
    EXPECT_EQ(chance, (std::vector<std::string>{"104", "7", "103", "105"}));
    // 103 is in reach of 102 and 105 is not; the pick removes its entry too. Ann's units are not
    // listed, so the next call falls back on 101 and leaves the list as it was.
    EXPECT_EQ(board.hit(component("3", "enemy,units,buildings,random_area"), "102"), "103");
    EXPECT_EQ(board.hit(component("", "friendly,units,random"), "102"), "101") << "none is listed";
    EXPECT_EQ(chance, (std::vector<std::string>{"104", "7", "105"}));
}

TEST(ComponentTargets, RememberWhomTheCardHasHit) {
    Board board;
    // The same action goes through all three calls, whose order matters: the first two record 103
    // and 104, unique skips 103, and previous_list returns those still alive.
    SpellAction action("ann", "card", "103");
    EXPECT_EQ(board.hit(component("1", "enemy,units"), "103", &action), "103");
    EXPECT_EQ(board.hit(component("everywhere", "enemy,units,unique"), "103", &action), "104");
    board.match().getUnit("103")->setHealth(0);
    EXPECT_EQ(board.hit(component("", "previous_list"), "103", &action), "104");
}

TEST(ComponentTargets, ChainReachesNeighboursBeforeTheirNeighbours) {
    Rules rules;
    Pieces hit;
    // The pieces get the ids 101 to 104 in this order. 102 and 103 touch the start and get ordinal
    // 1; 104 at 18,12 is reached over 102 and gets 2.
    for (const Tile tile : {Tile{16, 12}, {17, 12}, {16, 13}, {18, 12}}) {
        hit.push_back(rules.unit("squire", "ben", tile.x, tile.y));
    }
    rules.unit("squire", "ann", 15, 12);
    rules.unit("squire", "ben", 14, 12);  // behind Ann's own, who doesn't carry the chain
    const auto chain =
        rules.get<CompGetAllTargets>().getChainAnimationData("ann", hit.front(), hit);
    std::string order;
    for (const auto& link : chain->getList()) {
        order += link.instance->id() + ":" + std::to_string(link.sequenceOrdinal) + " ";
    }
    EXPECT_EQ(order, "101:0 102:1 103:1 104:2 ");
    EXPECT_EQ(list(rules.get<CompGetAllTargets>()
                       .getAllTargets(component("chain", "enemy,units"), "ann", "101", nullptr)
                       .targets),
              "101 102 103 104");
}

TEST(ComponentTargets, DiscardsTakePlacesInTheHand) {
    Rules rules;
    auto& targets = rules.get<CompGetAllTargets>();
    auto& places = targets.getRandomCardSourceList();
    EXPECT_EQ(targets.getRandomCardOrdinal("ann"), 1) << "no list";
    // 7 is passed over and 2 returned without changing the list. Taking an entry off is a separate
    // call, which drops the front one, here 7.
    places = {7, 2};
    EXPECT_EQ(targets.getRandomCardOrdinal("ann"), 2);
    targets.removeFromRandomCardList();
    EXPECT_EQ(places, (std::vector<std::int32_t>{2}));
    EXPECT_EQ(targets.getRandomCardOrdinal("nobody"), 0);
}

}  // namespace

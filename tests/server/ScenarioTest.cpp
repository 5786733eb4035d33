/*
 * Checks that scenarios can be played as their lessons describe: cards are in hand and affordable,
 * units may be placed where they are wanted, and tiles can be reached. begin() equips both
 * players, lets the server make the opening state and loads it into a match without a screen.
 * goTo() then ends turns up to a given count, and the tests ask the rules of that match what is
 * allowed.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "rules/play/combat/AttackTargetStrategy.h"
#include "rules/play/hand/PlayerResourceModel.h"
#include "rules/play/movement/Pathing.h"
#include "rules/play/targets/SpellPlacementStrategy.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"
#include "server/matches/NewMatch.h"
#include "server/matches/Scenario.h"
#include "tests/support/Rules.h"

namespace server {
namespace {

/// Ann plays a scenario against the computer, and both end their turns at once.
class ScenarioTest : public testing::Test {
protected:
    void begin(const std::string& scenario) {
        std::array<Player, 2> players = {{{.id = "ann"}, {.id = "computer", .isComputer = true}}};
        ASSERT_TRUE(equipForScenario(tables, scenario, players));
        // A fixed seed, so each run deals the same cards.
        platform::Random random(1);
        start = beginMatch("m1", "1", tables, {.scenario = scenario}, players, random);
        match.load(start.record.save(), start.state);
        match.begin({});
    }
    // Ends the turn of whoever has it, so a target of 2 takes one turn of each player. A count
    // that is already reached changes nothing.
    void goTo(std::int32_t turn) {
        while (match.state().turnCount < turn) {
            ASSERT_TRUE(match.endTurn(match.match().currentTurn(), {}));
        }
    }
    /// Whether Ann holds the card and can pay it.
    bool canPay(const std::string& card) {
        const auto hand = match.match().getSpells("ann");
        const auto found =
            std::ranges::find(hand, card, [](const auto& each) { return each->name; });
        // The cost comes from the card's entry in content version "1", the version that the match
        // was made with.
        const std::int32_t cost = match.get<quill::SpellModel>().getSpell(card, "1")->cost;
        return found != hand.end() &&
               match.get<quill::PlayerResourceModel>().goldCheck("ann", cost);
    }
    // Gives the last one in the order of the match's units, or an empty piece if the owner has
    // none; callers have to check.
    quill::Piece lastUnit(const std::string& owner) {
        quill::Piece last;
        for (const quill::Piece& unit : match.match().getUnits()) {
            if (unit->owner() == owner) last = unit;
        }
        return last;
    }

    // Members are made in the order in which they stand here, and match copies tables, so tables
    // has to come first.
    const json::object tables = ::test::gameContent();
    BeginState start;
    quill::HeadlessMatch match{
        "1", std::make_shared<quill::Content>(std::make_shared<const json::object>(tables))};
};

TEST_F(ScenarioTest, BringsTheCardsWhenTheirLessonsSpeakOfThem) {
    const struct {
        const char* scenario;
        std::int32_t turn;  // two for each round
        const char* card;
    } rows[] = {
        {"nux_1_jun_2017", 0, "squire"},        {"nux_1_jun_2017", 2, "sworn_brother"},
        {"nux_2_jun_2017", 2, "shield_knight"}, {"nux_2_jun_2017", 10, "griffon"},
        {"nux_3_jun_2017", 2, "searing_light"},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(std::string(row.scenario) + " " + row.card);
        begin(row.scenario);
        EXPECT_EQ(match.match().currentTurn(), "ann");
        goTo(row.turn);
        EXPECT_TRUE(canPay(row.card));
    }
}

TEST_F(ScenarioTest, LetsTheFirstUnitComeWhereItsLessonWantsIt) {
    begin("nux_1_jun_2017");
    const quill::Spell& card = *match.get<quill::SpellModel>().getSpell("squire", "1");
    const auto& places = match.get<quill::SpellPlacementStrategy>();
    EXPECT_TRUE(places.allows(card, {12, 12}, "ann"));
    // The tile next to it is refused, so a rule that simply allows everything would fail.
    EXPECT_FALSE(places.allows(card, {12, 11}, "ann"));
}

TEST_F(ScenarioTest, LeavesATileToReachJustOutsideTheEnemysThreat) {
    begin("nux_3_jun_2017");
    const quill::Piece own = lastUnit("ann"), enemy = lastUnit("computer");
    ASSERT_TRUE(own && enemy);
    EXPECT_EQ(enemy->name(), "flame_knight_tutorial");
    const auto threat = match.get<quill::AttackTargetStrategy>().moveAttackTiles(enemy);
    const auto& pathing = match.get<quill::Pathing>();
    const auto reach = pathing.getValidMovement(own);
    // The lesson takes the topmost tile left of the threat that isn't too far away.
    const auto isOffered = [&](quill::Tile tile) {
        // Not threatened itself, but its right neighbour is, and at most two steps away without
        // diagonals. From 12,12 the tile 13,13 counts with a distance of 2, while 14,13 with 3
        // doesn't.
        return !threat.getFast(tile.x, tile.y) && threat.getFast(tile.x + 1, tile.y) &&
               std::abs(tile.x - own->x()) + std::abs(tile.y - own->y()) <= 2;
    };
    std::optional<quill::Tile> offered;
    // Goes row by row from the smallest y and from left to right, and both loops stop at the first
    // hit. offered holds its own copy, so the last step of tile.x doesn't change it.
    for (quill::Tile tile{12, 10}; tile.y <= 14 && !offered; ++tile.y) {
        for (tile.x = 12; tile.x < 20 && !offered; ++tile.x) {
            if (isOffered(tile)) offered = tile;
        }
    }
    ASSERT_TRUE(offered);
    EXPECT_TRUE(pathing.isValidMoveTarget(own, reach, offered->x, offered->y));
}

TEST_F(ScenarioTest, LetsThePlayerChooseAHandWhereNoLessonCountsOnIt) {
    // Goes without begin(), since only the opening state is of interest and no match has to be
    // loaded.
    std::array<Player, 2> players = {{{.id = "ann"}, {.id = "computer", .isComputer = true}}};
    ASSERT_TRUE(equipForScenario(tables, "nux_5_jun_2017", players));
    platform::Random random(1);
    const auto state =
        beginMatch("m1", "1", tables, {.scenario = "nux_5_jun_2017"}, players, random).state;
    EXPECT_EQ(state.at("startingPicks").at("ann").as_array().size(), 4u);
    // A scenario that isn't known is reported by false.
    EXPECT_FALSE(equipForScenario(tables, "nux_99", players));
}

}  // namespace
}  // namespace server

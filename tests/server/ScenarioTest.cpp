#include <gtest/gtest.h>

#include <algorithm>

#include "base/Split.h"
#include "rules/actions/BoardActions.h"
#include "rules/actions/CombatActionModel.h"
#include "rules/actions/SpellAction.h"
#include "rules/cards/Spell.h"
#include "rules/cards/SpellModel.h"
#include "rules/combat/AttackTargetStrategy.h"
#include "rules/gold/PlayerResourceModel.h"
#include "rules/movement/CreateCombinedMoveAndAttack.h"
#include "rules/movement/Pathing.h"
#include "rules/targets/SpellComponentTargetStrategy.h"
#include "rules/targets/SpellPlacementStrategy.h"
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
        platform::Random random(1);
        start = beginMatch("m1", "1", tables, {.scenario = scenario}, players, random);
        match.load(start.record, start.state);
        match.begin({});
    }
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
        const std::int32_t cost = match.get<quill::SpellModel>().getSpell(card, "1")->cost;
        return found != hand.end() &&
               match.get<quill::PlayerResourceModel>().goldCheck("ann", cost, true);
    }
    quill::Piece lastUnit(const std::string& owner) {
        quill::Piece last;
        for (const quill::Piece& unit : match.match().getUnits()) {
            if (unit->owner() == owner) last = unit;
        }
        return last;
    }

    /// Who strikes must not have done so.
    quill::Piece find(const std::string& name, bool isAnns, bool isFresh = false) {
        const auto& actions = match.get<quill::CombatActionModel>();
        for (const quill::Piece& piece : match.match().getCombatObjects()) {
            const bool isSpent = isFresh && actions.getActionCount(piece->id()) > 0;
            const bool isMeant = piece->name() == name && (piece->owner() == "ann") == isAnns;
            if (isMeant && !isSpent && !piece->isDead()) return piece;
        }
        return nullptr;
    }
    quill::HandCard cardOf(const std::string& name) {
        for (const auto& card : match.match().getSpells("ann")) {
            if (card->name == name) return card;
        }
        return nullptr;
    }
    bool carryOut(const std::string& deed) {
        const auto words = quill::split(deed, ' ');
        const std::string &who = words[0], &aim = words[1];
        const quill::Piece enemy = find(aim, false), target = enemy ? enemy : find(aim, true);
        if (const auto card = cardOf(who)) {
            return match.play(std::make_shared<quill::SpellAction>(
                "ann", who, target ? target->id() : aim, card));
        }
        const quill::Piece actor = find(who, true, true);
        if (!actor) return false;
        const auto walks = match.get<quill::Pathing>().getValidMovement(actor);
        if (!target) {
            const auto place = quill::readTargetTile(aim);
            return match.play(std::make_shared<quill::MovementAction>(
                "ann", actor->id(), walks.getPath(place->x, place->y)));
        }
        if (match.play(std::make_shared<quill::AttackAction>("ann", actor->id(), target->id()))) {
            return true;
        }
        const auto both =
            match.get<quill::CreateCombinedMoveAndAttack>().getAction(actor, walks, target);
        return both && match.play(both);
    }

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
        return !threat.getFast(tile.x, tile.y) && threat.getFast(tile.x + 1, tile.y) &&
               std::abs(tile.x - own->x()) + std::abs(tile.y - own->y()) <= 2;
    };
    std::optional<quill::Tile> offered;
    for (quill::Tile tile{12, 10}; tile.y <= 14 && !offered; ++tile.y) {
        for (tile.x = 12; tile.x < 20 && !offered; ++tile.x) {
            if (isOffered(tile)) offered = tile;
        }
    }
    ASSERT_TRUE(offered);
    EXPECT_TRUE(pathing.isValidMoveTarget(own, reach, offered->x, offered->y));
}

TEST_F(ScenarioTest, PutsPuzzlesThatAreWonInOneTurn) {
    const struct {
        const char* scenario;
        std::vector<const char*> deeds;  // who goes or strikes where, or which card is played there
    } rows[] = {
        {"nux_puzzle_1", {"squire deckhand", "lancer castle", "archer castle", "archer castle"}},
        {"nux_puzzle_2",
         {"powder_goose 19,13", "powder_goose deckhand", "lancer castle", "archer castle"}},
        {"nux_puzzle_3",
         {"archer castle", "erratum 18,13", "wax_golem castle", "musketeer castle"}},
        {"nux_puzzle_4",
         {"cold_bath powder_goose", "powder_goose 19,11", "powder_goose owl_notary",
          "lancer castle", "understudy lancer", "lancer 13,12", "lancer castle", "archer castle"}},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.scenario);
        begin(row.scenario);
        for (const char* deed : row.deeds) {
            EXPECT_EQ(match.victor(), "") << deed;
            EXPECT_TRUE(carryOut(deed)) << deed;
        }
        EXPECT_EQ(match.victor(), "ann");
    }
}

TEST_F(ScenarioTest, LetsThePlayerChooseAHandWhereNoLessonCountsOnIt) {
    std::array<Player, 2> players = {{{.id = "ann"}, {.id = "computer", .isComputer = true}}};
    ASSERT_TRUE(equipForScenario(tables, "nux_5_jun_2017", players));
    platform::Random random(1);
    const auto state =
        beginMatch("m1", "1", tables, {.scenario = "nux_5_jun_2017"}, players, random).state;
    EXPECT_EQ(state.at("startingPicks").at("ann").as_array().size(), 4u);
    EXPECT_FALSE(equipForScenario(tables, "nux_99", players));
}

}  // namespace
}  // namespace server

/*
 * Checks which effects reach a piece or a player, and how they are added, multiplied, ordered and
 * filtered. Effects can come from the piece itself, its definition, neighbours with auras,
 * buildings with bonuses and creature synergies; EffectsProvider merges them for a piece, and
 * PlayerEffectsProvider does so for a player. The fixture keeps one match and its provider for
 * each test, and small helpers lay effects and read the sum called "power". A long random run
 * compares the live answers with those of a match freshly loaded from the same state, which guards
 * what is kept between queries.
 */
#include <gmock/gmock.h>

#include <cmath>

#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/effects/FrozenStrategy.h"
#include "rules/play/effects/PlayerEffectsProvider.h"
#include "rules/state/outside/RuleSwitches.h"
#include "rules/state/pieces/EffectsModel.h"
#include "tests/support/Rules.h"

namespace quill {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Each effect adds another power of ten to "power", so that a sum tells which ones came.
constexpr const char* TABLES = R"({
    "Unit": [
        {"name": "plain", "health": 1, "creatureType": "elf,knight", "spell_display": "p"},
        {"name": "tough", "health": 1, "special": ["permaBuff", "x", "permaBuff"],
         "special_value": ["own", "own", "gone"]},
        {"name": "singer", "health": 1, "special": ["permaBuff"], "special_value": ["song"]},
        {"name": "friend", "health": 1, "synergy_bonus": "elf,synergy"},
        {"name": "horse", "health": 1, "charge": 1, "awaken": "a", "spell_display": "h"},
        {"name": "rider", "health": 1, "playerEffect": ["own"]}],
    "Building": [{"name": "castle", "health": 9, "main_base": 1},
                 {"name": "drum", "health": 1, "bonus": ["bonus"]},
                 {"name": "hall", "health": 1, "playerEffect": ["own", "own"]}],
    "Spell": [{"name": "p", "team": "pirates"}, {"name": "h"}],
    "Effect": [
        {"name": "own", "effect": ["power"], "value": ["1"], "stack": [3]},
        {"name": "aura", "effect": ["power"], "value": ["10"]},
        {"name": "bonus", "effect": ["power"], "value": ["100"]},
        {"name": "synergy", "effect": ["power"], "value": ["1000"], "stack": [2]},
        {"name": "song", "effect": ["aura_friendly", "aura_enemy", "aura_everything"],
         "value": ["aura", "", "all"]},
        {"name": "all", "effect": ["power"], "value": ["10000"]},
        {"name": "fear", "effect": ["aura_enemy"], "value": ["aura"], "duration": [9]},
        {"name": "half", "effect": ["multi"], "value": ["0.5"], "stack": [3], "duration": [2]},
        {"name": "late", "priority": 1, "effect": ["cast"], "value": ["c"], "stack": [2]},
        {"name": "soon", "priority": 5, "effect": ["cast", "cast2"], "value": ["a", "0"]},
        {"name": "trap", "priority": 1, "effect": ["cast"], "value": ["7"]}]})";

// The provider belongs to the rules, so rules has to be declared first: members are initialised in
// the order of their declaration, and effects is taken from a finished match.
class EffectsProviderTest : public testing::Test {
protected:
    double power(const Piece& piece, EffectFilter filter = EffectFilter::ALL) {
        return effects.getEffects(piece, "power", filter);
    }
    void lay(const Piece& piece, const char* effect, int stack = 1) {
        // The definition comes from the tables, so priority, stack limit and duration are those of
        // the row and a test states just the stack.
        piece->addEffect(rules.get<EffectsModel>().get(effect, "1"), stack);
    }

    test::Rules rules{TABLES};
    const EffectsProvider& effects = rules.get<EffectsProvider>();
};

// The digits of the sum name the sources. With two singers and a drum it is 3 + 10 + 100 + 10000 =
// 10113: both singers offer the same auras, but an effect without a larger stack limit counts
// once.
TEST_F(EffectsProviderTest, GathersFromEverySource) {
    const Piece tough = rules.unit("tough", "ann", 14, 12);
    // Specials pair with values by position, and here one permaBuff names own, which gives 1. The
    // value beside "x" is no buff, and "gone" has no effect row, so neither adds anything.
    EXPECT_EQ(power(tough), 1);
    lay(tough, "own", 5);
    EXPECT_EQ(power(tough), 3) << "no more than the effect allows, from all sources together";
    rules.unit("singer", "ann", 15, 13);
    rules.unit("singer", "ann", 13, 11);
    rules.building("drum", "ann", 20, 10);
    EXPECT_EQ(power(tough), 10113);
    // NO_AURA drops the 10 and the 10000 but keeps the bonus of the drum, while BASIC leaves just
    // what the piece has by itself.
    EXPECT_EQ(power(tough, EffectFilter::NO_AURA), 103);
    EXPECT_EQ(power(tough, EffectFilter::BASIC), 3);
    // The laid stacks of own run out, but the one from the definition is permanent: 10000 + 100 +
    // 10 + 1.
    EXPECT_EQ(effects.getEffectsNextTurn(tough, "power"), 10111) << "its own have ended by then";

    const Piece friendly = rules.unit("friend", "ann", 17, 10);
    // A further elf joins after each check, so the last round has three on the board. The expected
    // count stays at 2, the stack limit of synergy.
    for (const int elves : {0, 1, 2, 2}) {
        EXPECT_EQ(power(friendly), 100 + 1000 * elves);
        rules.unit("plain", "ann", 12, 14);
    }
    EXPECT_EQ(power(nullptr), 0);
    // A product without factors is 1, just as a sum without terms is 0, so callers can use both
    // answers for a missing piece.
    EXPECT_EQ(effects.getEffectsMultiplicative(nullptr, "power"), 1);
}

TEST_F(EffectsProviderTest, LetsAurasReachNeighboursOnly) {
    const struct {
        const char* name;
        const char* owner;
        int x, y;
        bool isBuilding;
        int power;
    } rows[] = {
        {"a friend", "ann", 15, 12, false, 10010}, {"diagonal", "ann", 15, 13, false, 10010},
        {"an enemy", "ben", 15, 12, false, 10010}, {"a building", "ben", 15, 12, true, 10000},
        {"two away", "ann", 16, 12, false, 0},
    };
    const Piece singer = rules.unit("singer", "ann", 14, 12);
    // Song brings aura to friends and all to everyone; fear adds aura for enemies. That is why
    // friend and enemy units both receive 10 + 10000, while a building gets the 10000 alone.
    lay(singer, "fear");
    EXPECT_EQ(power(singer), 0) << "no aura reaches who has it";
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        const Piece piece = row.isBuilding ? rules.building("drum", row.owner, row.x, row.y)
                                           : rules.unit("tough", row.owner, row.x, row.y);
        // The tough unit always carries 1 from its own buff, which has to stay when the auras go.
        const int own = row.isBuilding ? 0 : 1;
        // Asking before the change matters: it gives the provider an answer to remember, which the
        // next lines must then see replaced.
        EXPECT_EQ(power(piece), row.power + own);
        // Whatever changes on the board is felt at once.
        singer->setHealth(0);
        EXPECT_EQ(power(piece), own);
        singer->setHealth(1);
        // Column 18 is at least two tiles from every row's piece, so moving the source is enough
        // to end its auras, and moving it back restores them.
        singer->setX(18);
        EXPECT_EQ(power(piece), own);
        singer->setX(14);
        EXPECT_EQ(power(piece), row.power + own);
        // The piece leaves the board so that the next row can use the same tiles with the singer
        // as sole neighbour.
        rules.get<ChangeCombatObjects>().removeInstance(piece);
    }
}

// A bonus goes by default to units of the drum's owner, not to buildings. Creature types are
// compared whole, so "kni" does not match knight. The faction is read through the unit's displayed
// card: p belongs to the pirates, while h has no team and tough shows no card, and both count as
// neutral.
TEST_F(EffectsProviderTest, GrantsBonusesByCondition) {
    const struct {
        const char* drum;  // what its definition adds
        const char* piece;
        const char* owner;
        bool granted;
    } rows[] = {
        {"", "plain", "ann", true},
        {"", "plain", "ben", false},
        {"", "castle", "ann", false},
        {R"(, "bonusExtend": ["enemy"])", "plain", "ben", true},
        {R"(, "bonusExtend": ["enemy"])", "plain", "ann", true},
        {R"(, "bonusExtend": ["onlyEnemy"])", "plain", "ann", false},
        {R"(, "bonusExtend": ["onlyEnemy"])", "plain", "npc", true},
        {R"(, "bonusCreatureType": ["knight"])", "plain", "ann", true},
        {R"(, "bonusCreatureType": ["kni"])", "plain", "ann", false},
        {R"(, "bonusCreatureType": ["knight"])", "tough", "ann", false},
        {R"(, "bonusCondition": ["charge"])", "horse", "ann", true},
        {R"(, "bonusCondition": ["charge"])", "plain", "ann", false},
        {R"(, "bonusCondition": ["awaken"])", "horse", "ann", true},
        {R"(, "bonusCondition": ["aura_5"])", "plain", "ann", true},
        {R"(, "bonusCondition": ["faction|pirates"])", "plain", "ann", true},
        {R"(, "bonusCondition": ["faction|pirates"])", "horse", "ann", false},
        {R"(, "bonusCondition": ["faction|neutral"])", "horse", "ann", true},
        {R"(, "bonusCondition": ["faction|neutral"])", "tough", "ann", true},
        {R"(, "bonusCondition": ["faction|neutral"])", "plain", "ann", false},
        {R"(, "bonusCondition": ["", "charge"])", "plain", "ann", true},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(std::string(row.drum) + " " + row.piece + " of " + row.owner);
        std::string tables = TABLES;
        const std::string bonus = R"("bonus": ["bonus"])";
        // The extra fields go right behind the bonus of the drum, inside its row, so each case
        // changes that definition and nothing else.
        tables.insert(tables.find(bonus) + bonus.size(), row.drum);
        test::Rules match(tables.c_str());
        match.building("drum", "ann", 14, 12);
        const Piece piece = std::string(row.piece) == "castle"
                                ? match.building("castle", row.owner, 16, 14)
                                : match.unit(row.piece, row.owner, 16, 14);
        const double sum = match.get<EffectsProvider>().getEffects(piece, "power");
        // Integer division drops the 1 that a tough unit adds by itself and leaves 1 or 0, which
        // compares with the flag.
        EXPECT_EQ(int(sum) / 100, row.granted);
        // The piece starts two columns and two rows from the drum. One more column puts it out of
        // reach for aura_5, while the other bonuses do not depend on distance.
        piece->setX(17);
        const bool reachesFar = std::string(row.drum).find("aura_5") == std::string::npos;
        const double far = match.get<EffectsProvider>().getEffects(piece, "power");
        EXPECT_EQ(int(far) / 100, row.granted && reachesFar);
    }
}

// What is remembered between queries must never outlive a change, whatever changes.
TEST_F(EffectsProviderTest, AnswersAfterAnyChangeLikeAClientThatJustCame) {
    // This second match is loaded anew at every step, so it has nothing remembered from the steps
    // before and serves as the measure.
    test::Rules other(TABLES);
    const char* const units[] = {"plain", "tough", "singer", "friend", "rider"};
    const char* const lasting[] = {"song", "fear", "own", "soon"};
    const char* const owners[] = {"ann", "ben"};
    // The units crowd into columns 13 to 16 and rows 10 to 14, so that auras overlap and most
    // random changes touch somebody's sum.
    for (int i = 0; i < 12; ++i) rules.unit(units[i % 5], owners[i % 2], 13 + i % 4, 10 + i % 5);
    rules.building("drum", "ann", 17, 12);
    rules.building("hall", "ben", 18, 12);
    platform::Random& random = rules.random;
    for (int step = 0; step < 300; ++step) {
        // The list is a copy, so the reference to the chosen piece stays good when the last case
        // takes that piece off the board.
        const Pieces pieces = rules.match().getCombatObjects();
        const Piece& piece = pieces[random.below(pieces.size())];
        switch (random.below(9)) {
            case 0:
                piece->setX(12 + random.below(9));
                break;
            case 1:
                piece->resetPosition(15, 10 + random.below(5));
                break;
            case 2:
                piece->setHealth(random.below(2));
                break;
            case 3:
                piece->setOwner(owners[random.below(2)]);
                break;
            case 4:
                piece->setName(units[random.below(5)]);
                break;
            case 5:
                // Song and fear are among these effects, so a step may change the sums of the
                // neighbours and not just that of the piece.
                lay(piece, lasting[random.below(4)], 1 + random.below(3));
                break;
            case 6:
                piece->decrementEffects();
                break;
            case 7:
                piece->clearEffect(lasting[random.below(4)]);
                break;
            default:
                // Buildings stay, and a removed unit is replaced by one of the same name, so the
                // run does not thin out the board.
                if (piece->isBuilding()) break;
                rules.get<ChangeCombatObjects>().removeInstance(piece);
                rules.unit(piece->name().c_str(), "ann", 14, 12);
        }
        other.load(test::matchRecord(), rules.state().save());
        const Pieces now = rules.match().getCombatObjects();
        // Pieces are matched by their place in the list, which relies on saving and loading to
        // keep the order.
        for (std::size_t i = 0; i < now.size(); ++i) {
            ASSERT_EQ(power(now[i]), other.get<EffectsProvider>().getEffects(
                                         other.match().getCombatObjects()[i], "power"))
                << "step " << step << ", piece " << now[i]->id();
        }
        for (const char* player : owners) {
            // Players have their own provider with its own sources, such as the hall and the
            // riders, and it must follow the same changes.
            ASSERT_EQ(rules.get<PlayerEffectsProvider>().get(player, "power"),
                      other.get<PlayerEffectsProvider>().get(player, "power"))
                << "step " << step << ", " << player;
        }
    }
}

TEST_F(EffectsProviderTest, OrdersTextsByPriorityThenValueThenAge) {
    const Piece unit = rules.unit("plain", "ann", 14, 12);
    for (const char* effect : {"late", "trap", "soon"}) lay(unit, effect);
    // Late may stack to 2, so the 3 laid on top of the first do not go beyond that, and its text
    // appears twice.
    lay(unit, "late", 3);
    // Soon leads with priority 5. The other two share priority 1, where the text "7" sorts before
    // "c", although late was laid first.
    EXPECT_THAT(effects.getEffectsWithStringValues(unit, "cast"), ElementsAre("a", "7", "c", "c"));
    EXPECT_THAT(effects.getEffectsWithStringValues(unit, "cast2"), ElementsAre("0"));
    // Texts such as "a" cannot be summed, and the result says so with NaN, which needs isnan
    // because NaN equals nothing, itself included.
    EXPECT_TRUE(std::isnan(effects.getEffects(unit, "cast")));
}

TEST_F(EffectsProviderTest, MultipliesAndListsWhatLiesOnAPiece) {
    const Piece tough = rules.unit("tough", "ann", 14, 12);
    lay(tough, "half", 2);
    lay(tough, "fear");
    // Each stack is a factor of its own: 0.5 * 0.5 = 0.25.
    EXPECT_EQ(effects.getEffectsMultiplicative(tough, "multi"), 0.25);
    // Fear is an aura for enemies, so it does not count as a friendly one.
    EXPECT_FALSE(effects.hasFriendlyAura(tough));
    EXPECT_EQ(effects.getEffectInstances(tough, "half")[0], tough->getRawEffects()[0]);
    // The first lookup goes by the name of the effect, this one by its kind. The kind of half is
    // "multi", so the name finds nothing here.
    EXPECT_THAT(effects.getEffectInstancesByEffect(tough, "half"), IsEmpty());
    EXPECT_EQ(effects.getAll(tough)[1]->name, "fear");
    // The inclusive list adds the buffs of the definition after the laid effects, and it names
    // "gone" even though no effect row exists for it.
    EXPECT_THAT(effects.getAllInclusive(tough), ElementsAre("half", "fear", "own", "gone"));
    EXPECT_FALSE(FrozenStrategy::isFrozen(tough));
    EXPECT_TRUE(FrozenStrategy::isFrozenFromEffects({"a", "permafreeze"}));
    rules.match().clear();
    EXPECT_THAT(effects.getAll(tough), IsEmpty()) << "the match has ended";
}

TEST_F(EffectsProviderTest, AnswersForPlayers) {
    const auto& players = rules.get<PlayerEffectsProvider>();
    const Piece castle = rules.match().getBuildings()[0];
    const Piece rider = rules.unit("rider", "ann", 14, 12);
    const Piece hall = rules.building("hall", "ann", 14, 13);
    // The rider gives own once and the hall twice, 1 + 2 = 3. Passing the id of a piece leaves out
    // its share, and a dead building gives none.
    EXPECT_EQ(players.get("ann", "power"), 3);
    EXPECT_EQ(players.get("ann", "power", rider->id()), 2);
    EXPECT_EQ(players.get("ben", "power"), 0);
    hall->setHealth(0);
    EXPECT_EQ(players.get("ann", "power"), 1);

    // On the castle these come back in the order they were laid, without regard to priority, until
    // the switch below is set.
    for (const char* effect : {"late", "trap", "soon"}) lay(castle, effect);
    EXPECT_THAT(players.getEffectsWithStringValues("ann", "cast"), ElementsAre("c", "7", "a"));
    EXPECT_THAT(players.getEffectsWithStringValuesFromBase("ann", "cast"),
                ElementsAre("c", "7", "a"));
    rules.get<RuleSwitches>().fixEffectPriority = true;
    EXPECT_THAT(players.getEffectsWithStringValuesFromBase("ann", "cast"),
                ElementsAre("a", "7", "c"));
    players.clearBaseEffect("ann", "cast");
    EXPECT_THAT(players.getEffectsWithStringValuesFromBase("ann", "cast"), IsEmpty());
    // Soon made two entries. Clearing goes by kind, so its cast is gone with the others and its
    // cast2 is the one that remains.
    EXPECT_EQ(castle->getRawEffects().size(), 1u);
}

}  // namespace
}  // namespace quill

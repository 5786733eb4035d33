/*
 * Checks pieces as living things on the board: how effects are merged, counted down and removed,
 * how factories make units and buildings, and how definitions, castles and tiles are looked up.
 * The effect tests work on a bare UnitInstance without a match and read its raw entries as short
 * texts. The others use test::Rules with the tables below. The index of tiles is driven by events,
 * so its test changes a piece first and then sends the event that tells of the change.
 */
#include <gmock/gmock.h>

#include "rules/state/match/CombatObjectModel.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/MapObjectIndex.h"
#include "rules/state/pieces/CombatObjectEvent.h"
#include "rules/state/pieces/Effect.h"
#include "rules/state/pieces/ICombatObject.h"
#include "tests/support/Rules.h"

namespace quill {
namespace {

using testing::ElementsAre;

// The name "both" is a unit with health 1 and a building with health 9, which shows which table is
// searched first. The giant is a unit marked as a main base.
constexpr const char* TABLES = R"({
    "Unit": [{"name": "knight", "health": 4, "armorV2": 1, "special": ["permaBuff"],
              "special_value": ["tough"]},
             {"name": "both", "health": 1}, {"name": "giant", "main_base": 1}],
    "Building": [{"name": "castle", "main_base": 1}, {"name": "both", "health": 9},
                 {"name": "tower", "health": 6, "armorV2": 3}],
    "Effect": [{"name": "tough", "effect": ["max_health"], "value": ["2"]},
               {"name": "rage", "effect": ["damage", "range"], "value": ["2", "x"],
                "duration": [2, 5], "stack": [3], "charges": [4]}]})";

// One definition makes two entries. The lists for stack and charges have a single item, so the
// second entry goes without charges, seen as -1 in the texts.
Effect rage(int duration = 2) {
    Effect effect;
    effect.load({{"name", "rage"},
                 {"effect", {"damage", "onHit"}},
                 {"value", {"2", "spark"}},
                 {"duration", {duration, 5}},
                 {"stack", {3}},
                 {"charges", {4}}});
    return effect;
}

/// "name/kind stack duration charges" of each entry.
std::vector<std::string> effectsOf(const ICombatObjectInstance& piece) {
    // Raw entries are read on purpose: they include those whose duration has reached 0, which
    // other lists leave out.
    std::vector<std::string> list;
    for (const PieceEffect& entry : piece.getRawEffects()) {
        list.push_back(entry->effect + " " + std::to_string(entry->stack) + " " +
                       std::to_string(entry->duration) + " " + std::to_string(entry->charges));
    }
    return list;
}

// Entries merge when name, kind and value agree and the old one has not ended. The stack then
// grows up to the limit, 2 + 2 becoming 3, the longer duration stays, and the charges are filled
// up to 4. A first laying is not held to that limit, as the stack of 5 shows, and a stack of 0
// still adds one. If nothing matches, a new entry goes behind the old one.
TEST(ICombatObjectInstance, AddsAnEffectToOneLikeIt) {
    const struct {
        const char* name;
        const char* effects;  // what lies there
        int stack;            // what is added
        const char* first;
        const char* second;
    } rows[] = {
        {"nothing there", "[]", 5, "damage 5 2 4", "onHit 5 5 -1"},
        {"the same", R"([{"name":"rage","effect":"damage","value":2,"stack":2,"duration":9}])", 2,
         "damage 3 9 4", "onHit 2 5 -1"},
        {"a stack of 0", R"([{"name":"rage","effect":"damage","value":2}])", 0, "damage 2 2 4",
         "onHit 1 5 -1"},
        {"one that has ended", R"([{"name":"rage","effect":"damage","value":2,"duration":0}])", 1,
         "damage 1 0 0", "damage 1 2 4"},
        {"another value", R"([{"name":"rage","effect":"damage","value":3}])", 1, "damage 1 1 0",
         "damage 1 2 4"},
        {"another effect", R"([{"name":"wrath","effect":"damage","value":2}])", 1, "damage 1 1 0",
         "damage 1 2 4"},
    };
    const Effect effect = rage();
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        UnitInstance unit;
        unit.load({{"effects", *platform::parseJson(row.effects)}});
        unit.addEffect(&effect, row.stack);
        const auto effects = effectsOf(unit);
        EXPECT_EQ(effects[0], row.first);
        EXPECT_EQ(effects[1], row.second);
    }
}

TEST(ICombatObjectInstance, CountsEffectsDownAndTakesThemOff) {
    const Effect effect = rage();
    UnitInstance unit;
    unit.addEffect(&effect, 2);
    // A missing definition must be ignored, since the expected entries below come from the first
    // call alone.
    unit.addEffect(nullptr, 1);
    unit.decrementEffectStack(effect);
    unit.decrementEffects();
    unit.decrementEffects();
    // Damage has counted down from 2 to 0 and still lies there. It goes with the next countdown,
    // so a duration of 0 means ended but not yet removed.
    EXPECT_THAT(effectsOf(unit), ElementsAre("damage 1 0 4", "onHit 1 3 -1"));
    EXPECT_EQ(unit.getAllEffectInstances().size(), 1u);
    EXPECT_TRUE(unit.hasEffectByName("rage"));
    EXPECT_THAT(unit.getAllEffects(), ElementsAre("rage"));
    unit.decrementEffects();
    EXPECT_THAT(effectsOf(unit), ElementsAre("onHit 1 2 -1"));

    // The remaining onHit entry takes this up, while damage is laid anew behind it. It is the one
    // with charges.
    unit.addEffect(&effect, 1);
    const PieceEffect charged = unit.getAllEffectInstancesWithCharges().at(0);
    unit.setCharges(charged, 0);
    EXPECT_TRUE(unit.getAllEffectInstancesWithCharges().empty());
    const PieceEffects removed = unit.clearEffect("rage");
    // Entries are taken off from the back, and damage lies behind onHit, so it heads the list of
    // what was removed.
    EXPECT_EQ(removed.front(), charged) << "the last one first";
    EXPECT_TRUE(unit.getRawEffects().empty());

    unit.addEffect(&effect, 1);
    unit.removeEffectInstance(unit.getRawEffects()[0]);
    // The stack is 1 at this point, and an entry that loses its last stack leaves the piece.
    unit.decrementStack(unit.getRawEffects()[0]);
    EXPECT_TRUE(unit.getRawEffects().empty());
    EXPECT_FALSE(unit.hasEffectByName("rage"));
}

TEST(UnitFactory, MakesPiecesAsTheirDefinitionAndTheirEffectsSay) {
    test::Rules rules(TABLES);
    auto& factory = rules.get<UnitFactory>();
    auto& state = rules.state();
    const auto knight = factory.create("knight", "__shiny_knight", "ann", {14, 12}, "7");
    // The permanent buff counts at birth: 4 from the row plus 2 from tough.
    EXPECT_EQ(knight->health(), 6);
    EXPECT_EQ(knight->armor, 1);
    EXPECT_TRUE(knight->isFoil);
    EXPECT_EQ(knight->facing(), 1);
    EXPECT_EQ(knight->getDestination(), (Tile{14, 12}));
    EXPECT_EQ(factory.create("knight", "knight", "ben", {14, 12}, "8")->facing(), -1);
    // The tower is a building, so the factory for units finds no definition and throws instead of
    // returning an empty piece.
    EXPECT_THROW(factory.create("tower", "", "ann", {0, 0}, "9"), std::runtime_error);

    const auto tower = rules.get<BuildingFactory>().make("tower", "", "ben", {18, 12});
    // Ids given by hand, such as "7" and "8", do not touch the counter. Making a piece without one
    // takes the next number and moves summonId on.
    EXPECT_EQ(tower->id(), "101");
    EXPECT_EQ(tower->health() * 10 + tower->armor, 63);
    // Units face by owner, 1 for Ann and -1 for Ben, but a building keeps facing 1 whatever is
    // set.
    tower->setFacing(-1);
    EXPECT_EQ(tower->facing(), 1);
    EXPECT_EQ(UnitFactory::getNextId(state), "102");
    EXPECT_EQ(state.summonId, 102);
}

TEST(CombatObjectModel, PrefersUnitsAndFollowsTheName) {
    test::Rules rules(TABLES);
    const auto& definitions = rules.get<CombatObjectModel>();
    EXPECT_EQ(definitions.getCombatObject("both")->health, 1);
    const Piece piece = rules.unit("knight", "ann", 14, 12);
    EXPECT_EQ(definitions.getFromInstance(piece)->name, "knight");
    // The definition is looked up by the current name each time, so a unit renamed to tower
    // answers with the building's row and no longer has a unit definition.
    piece->setName("tower");
    EXPECT_EQ(definitions.getFromInstance(piece)->name, "tower");
    EXPECT_FALSE(definitions.getUnit(piece));
    piece->setName("nothing");
    EXPECT_FALSE(definitions.getFromInstance(piece));
    EXPECT_FALSE(definitions.getFromInstance(nullptr));
}

TEST(GetMainBase, TakesTheLastCastleDeadOrAlive) {
    test::Rules rules(TABLES);
    const auto& bases = rules.get<GetMainBase>();
    // A unit does not become the base, even with main_base in its row, so the castle with id 1 is
    // still found.
    rules.unit("giant", "ann", 14, 12);
    EXPECT_EQ(bases.findByOwner("ann")->id(), "1");
    const Piece second = rules.building("castle", "ann", 13, 12);
    // Health plays no part in the choice: the newer castle is taken though it is at 0.
    second->setHealth(0);
    EXPECT_EQ(bases.findByOwner("ann"), second);
    rules.building("tower", "ann", 13, 13);
    EXPECT_EQ(bases.findByOwner("ann"), second);
    EXPECT_FALSE(bases.findByOwner("npc"));
}

TEST(MapObjectIndex, FollowsThePieces) {
    test::Rules rules(TABLES);
    const auto& index = rules.get<MapObjectIndex>();
    const Piece knight = rules.unit("knight", "ann", 13, 11);
    const Piece other = rules.unit("knight", "ann", 13, 11);
    EXPECT_EQ(index.getOccupant(13, 11), knight) << "the one nearer to the front of the list";
    // The building comes ahead of both knights that already stand on the tile.
    const Piece tower = rules.building("tower", "ann", 13, 11);
    EXPECT_EQ(index.getOccupant(13, 11), tower);
    EXPECT_EQ(index.getOccupant(20, 12)->id(), "2");
    EXPECT_FALSE(index.isOccupied(11, 12));
    EXPECT_FALSE(index.isOccupied(16, 15));

    knight->setDestination(15, 12);
    // Health and position changes reach the index through events, so each is sent after the piece
    // has its new value.
    rules.send(CombatObjectEvent::POSITION_UPDATED, {.instance = knight});
    EXPECT_EQ(index.getOccupant(15, 12), knight);
    knight->setHealth(0);
    rules.send(CombatObjectEvent::HEALTH_DISPLAY_UPDATE, knight);
    EXPECT_FALSE(index.isOccupied(15, 12));
    // An event without a piece must pass without harm.
    rules.send(CombatObjectEvent::HEALTH_DISPLAY_UPDATE, nullptr);

    // A piece of an earlier load has the id of one that is there now.
    const Piece old = rules.match().getBuildings()[0];
    rules.load(test::matchRecord(), test::matchState());
    // The index has to tell pieces apart by identity and not by id, or this late event would put
    // the old castle in place of the new one.
    rules.send(CombatObjectEvent::HEALTH_DISPLAY_UPDATE, old);
    EXPECT_EQ(index.getOccupant(12, 12), rules.match().getBuildings()[0]);
    rules.match().clear();
    // With the match emptied, the update has to clear the tiles as well, or the castle would go on
    // blocking its place.
    rules.get<ChangeCombatObjects>().updateDisplays();
    EXPECT_FALSE(index.isOccupied(12, 12));
}

}  // namespace
}  // namespace quill

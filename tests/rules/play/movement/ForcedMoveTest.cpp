/*
 * Casts knockback and fear at a group of lancers and checks the tile on which each one ends. Every
 * row becomes a spell of its own, added to the content tables before the rules are built, and is
 * played once without delay and once on a slow screen. Both runs must give the same tiles, so the
 * outcome can't hang on when the animations finish. The board's columns run from 12 to 20 and its
 * rows from 10 to 14.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/match/MapObjectIndex.h"
#include "tests/support/Effects.h"
#include "tests/support/Ends.h"
#include "tests/support/Rules.h"
#include "tests/support/SlowScreen.h"

namespace quill {
namespace {

// units and end go by the same index, so they need the same length. Units are placed in the order
// listed, and only the first receives the effects.
struct Row {
    const char* name;
    const char* component;
    const char* target;
    TileList units;  // of Ben's
    TileList end;
    const char* effects = "";  // of the first one
    const char* caster = "ann";
};

/// Casts the component at all units, and expects them where the row says.
void expectMoves(const Row& row, double delay) {
    SCOPED_TRACE(fmt::format("{} in up to {} s", row.name, delay));
    json::object tables = test::gameContent();
    json::object component = test::readObject(row.component);
    component["name"] = "it";
    component["v2TargetOptions"] = "friendly,enemy,units";
    component["area"] = "everywhere";
    tables["SpellComponent"].as_array().push_back(component);
    tables["Spell"].as_array().push_back(
        {{"name", "card"}, {"target_type", "area"}, {"component", {"it"}}});
    // The tables are moved into the rules here, so the component and its spell have to be added
    // above.
    test::Rules rules(std::move(tables), test::slowScreen(delay));
    // Has to exist before the action is sent, or it would miss the ending that is counted below.
    const test::Ends ends(rules);
    Pieces units;
    for (const Tile tile : row.units) units.push_back(rules.unit("lancer", "ben", tile.x, tile.y));
    test::lay(units.front(), row.effects);

    const auto action = std::make_shared<SpellAction>(row.caster, "card", row.target);
    action->isSubAction = action->isAutomatic = true;
    rules.send(ActionEvent::DO, action);
    rules.settle();
    EXPECT_EQ(ends.of(action), 1);
    for (std::size_t i = 0; i < units.size(); ++i) {
        const Tile tile = units[i]->tile();
        EXPECT_EQ(tile, row.end[i]) << fmt::format("unit {} at {},{}", i, tile.x, tile.y);
        // The tile and the index are kept separately, so both are checked: a move that updates one
        // alone would leave a ghost on the board.
        EXPECT_EQ(rules.get<MapObjectIndex>().getOccupant(tile.x, tile.y), units[i]);
    }
}

constexpr const char* PUSH = R"({"handler": "KnockbackSpell", "value": ["2"]})";
constexpr const char* PULL =
    R"({"handler": "KnockbackSpell", "command": "forward", "value": ["2"]})";
constexpr const char* UP = R"({"handler": "KnockbackSpell", "command": "up", "value": ["2"]})";
constexpr const char* CIRCLE =
    R"({"handler": "KnockbackSpell", "command": "circle", "value": ["3"]})";
constexpr const char* FEAR = R"({"handler": "FearSpell"})";

TEST(ForcedMoves, EndWhereThereIsRoom) {
    // A push of 2 from Ann goes to the right, from Ben to the left. The unit in front has to go
    // first: 16 moves to 18, then 15 to 17; the other way round it would stand in the way. "up"
    // from row 12 stops at 11 because row 10 is taken. With "circle" the 3 is the distance from
    // the point: 15 ends at 13, three from 16, after two tiles. Fear drives a lancer three tiles,
    // its whole movement, toward Ben's side even when the point lies there.
    const Row rows[] = {
        {"those in front first", PUSH, "14,12", {{15, 11}, {16, 11}}, {{17, 11}, {18, 11}}},
        {"to the edge", PUSH, "14,12", {{19, 11}, {18, 11}}, {{20, 11}, {19, 11}}},
        {"by the other side", PUSH, "14,12", {{15, 11}, {16, 11}}, {{13, 11}, {14, 11}}, "", "ben"},
        {"toward the caster", PULL, "14,12", {{16, 11}, {15, 11}}, {{14, 11}, {13, 11}}},
        {"up", UP, "14,12", {{15, 10}, {15, 12}}, {{15, 10}, {15, 11}}},
        {"away from a point",
         CIRCLE,
         "16,12",
         {{17, 13}, {16, 12}, {15, 12}},
         {{19, 14}, {16, 12}, {13, 12}}},
        {"unmoved", PUSH, "14,12", {{15, 11}}, {{15, 11}}, "knockback_immune 1"},

        {"afraid of a point", FEAR, "14,12", {{15, 12}, {16, 12}}, {{18, 12}, {19, 12}}},
        {"to the side when the way is closed",
         FEAR,
         "17,12",
         {{19, 12}, {20, 11}},
         {{19, 14}, {20, 10}}},
        {"afraid of where a friend stood", FEAR, "101", {{16, 12}, {16, 11}}, {{19, 12}, {16, 10}}},
        {"home from everywhere", FEAR, "16.5,12.5", {{15, 11}}, {{18, 11}}},
        {"fearless", FEAR, "14,12", {{15, 12}}, {{15, 12}}, "fear_immune 1"},
        {"unable to move", FEAR, "14,12", {{15, 12}}, {{15, 12}}, "movement -3"},
    };
    for (const Row& row : rows) {
        for (const double delay : {0, 2}) expectMoves(row, delay);
    }
}

}  // namespace
}  // namespace quill

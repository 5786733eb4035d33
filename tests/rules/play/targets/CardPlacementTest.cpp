/*
 * Compares the tiles where a card may be dropped with pictures of the board. SpellTargetStrategy
 * turns a card and a player into a map of tiles, draw() turns the map into text, and the tests
 * change pieces, effects or the match and ask again. Cards for single zones are added to the
 * common test content, which supplies squire, guard_tower and blessing.
 */
#include <gtest/gtest.h>

#include "rules/play/targets/SpellTargetStrategy.h"
#include "rules/play/targets/ValidPositionStrategy.h"
#include "rules/play/triggers/EffectsManager.h"
#include "rules/state/match/ModifySpellModel.h"
#include "rules/state/pieces/CombatObjectEvent.h"
#include "tests/support/Rules.h"

namespace {

using namespace quill;
using test::Rules;

/// The board as the rules see it: a row of letters for each y, "x" where the card may be dropped.
std::string draw(const BooleanMap2D& tiles) {
    // The map here starts at 12,10 and is 9 by 5, so the third row begins with Ann's castle at
    // 12,12 and its third letter is the archer's tile, 14,12.
    std::string picture;
    for (std::int32_t y = tiles.offsetY; y < tiles.offsetY + tiles.height; ++y) {
        for (std::int32_t x = tiles.offsetX; x < tiles.offsetX + tiles.width; ++x) {
            picture += tiles.getFast(x, y) ? 'x' : '.';
        }
        picture += '\n';
    }
    return picture;
}

json::object areaCards() {
    json::array cards;
    // Each card is named after its target_value, so a row of the table can name the zone itself.
    // The value archer gives the tiles around that unit.
    for (const char* zone : {"__companion", "__mid", "__directmid", "__teleport", "__tower",
                             "__enemy_base", "archer", "force_center"}) {
        cards.push_back({{"name", zone},
                         {"target_type", "area"},
                         {"target_value", zone},
                         {"unitOrBuildingDisplay", "squire"}});
    }
    return test::gameContentWith(
        {{"Spell", cards},
         {"Effect",
          {{{"name", "rallying"}, {"effect", {"rally"}}, {"value", {"1"}}},
           {{"name", "gate"}, {"effect", {"teleportUnits"}}, {"value", {"1"}}}}}});
}

/// Castles at both ends of the middle row, Ann's archer before hers, Ben's squire in the middle.
struct Board : Rules {
    Board() : Rules(areaCards()) {
        archer = unit("archer", "ann", 14, 12);
        unit("squire", "ben", 16, 12);
    }
    std::string tiles(const char* card, const char* player = "ann") {
        return draw(get<SpellTargetStrategy>().getAreaTargets(card, player));
    }
    Piece archer;
};

TEST(CardPlacement, FollowsTheZoneOfTheCard) {
    // The squire gets Ann's two columns less her castle's own tile, and for Ben the mirror image.
    // guard_tower reaches one column further, and __companion adds 14,11, 14,13 and 15,12, free
    // tiles next to the archer.
    const struct {
        const char* card;
        const char* player;
        const char* tiles;
    } rows[] = {
        {"squire", "ann", "xx.......\nxx.......\n.x.......\nxx.......\nxx.......\n"},
        {"squire", "ben", ".......xx\n.......xx\n.......x.\n.......xx\n.......xx\n"},
        {"guard_tower", "ann", "xxx......\nxxx......\n.x.......\nxxx......\nxxx......\n"},
        {"__enemy_base", "ann", "......xxx\n......xxx\n......xx.\n......xxx\n......xxx\n"},
        {"__companion", "ann", "xx.......\nxxx......\n.x.x.....\nxxx......\nxx.......\n"},
        {"__mid", "ann", "....x....\n....x....\n.........\n....x....\n....x....\n"},
        {"__directmid", "ann", ".........\n....x....\n.........\n....x....\n.........\n"},
        {"__teleport", "ann", "..xxxxx..\n..xxxxx..\n...x.xx..\n..xxxxx..\n..xxxxx..\n"},
        {"__tower", "ann", ".........\nx.x......\n.x.x.....\nx.x......\n.........\n"},
        {"archer", "ann", ".........\n.xxx.....\n.x.x.....\n.xxx.....\n.........\n"},
        {"force_center", "ann", "xxxxxxxxx\nxxxxxxxxx\nxxxxxxxxx\nxxxxxxxxx\nxxxxxxxxx\n"},
        {"blessing", "ann", ".........\n.........\n.........\n.........\n.........\n"},
    };
    Board board;
    for (const auto& row : rows) {
        EXPECT_EQ(board.tiles(row.card, row.player), row.tiles) << row.card;
    }
}

TEST(CardPlacement, FollowsWhatHappensOnTheBoard) {
    Board board;
    // 12,10 is blocked by the pending piece and 13,10 by a squire in plain sight, so the top row
    // is empty; 13,11 stays marked although the hidden squire stands there.
    board.get<PendingSpaceOccupied>().add({12, 10});
    board.unit("squire", "ben", 13, 10);
    const Piece hidden = board.unit("squire", "ben", 13, 11);
    board.get<EffectsManager>().add(hidden, "fog", 1);
    board.get<EffectsManager>().add(board.archer, "rallying", 1);
    EXPECT_EQ(board.tiles("squire"), ".........\nxxx......\n.x.x.....\nxxx......\nxx.......\n")
        << "units may join the archer, and a hidden enemy doesn't give itself away";

    board.get<EffectsManager>().add(board.match().getBuilding("1"), "gate", 1);
    EXPECT_EQ(board.tiles("guard_tower"), board.tiles("__teleport"));

    // With the castle as replacement, the squire may go just to the castle's own tile, 12,12, once
    // the castle is dead. Health is set before the event goes out, so listeners find it already at
    // 0.
    board.get<ModifySpellModel>().setReplacementTech("ann", board.match().getBuilding("1"));
    EXPECT_EQ(board.tiles("squire").find('x'), std::string::npos)
        << "the castle still stands there";
    board.match().getBuilding("1")->setHealth(0);
    board.send(CombatObjectEvent::HEALTH_DISPLAY_UPDATE, board.match().getBuilding("1"));
    EXPECT_EQ(board.tiles("squire"), ".........\n.........\nx........\n.........\n.........\n");
}

TEST(CardPlacement, StaysNearTheCastleInTheHeroMode) {
    Board board;
    json::object record = test::matchRecord();
    // The mode has to be in the record before load reads it. The rows y 10 and 14 then drop out,
    // leaving the five free tiles that touch the castle.
    record["gameMode"] = "hero";
    board.load(record, test::matchState());
    EXPECT_EQ(board.tiles("squire"), ".........\nxx.......\n.x.......\nxx.......\n.........\n");
}

}  // namespace

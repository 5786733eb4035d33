/*
 * Checks which sheet, skeleton, animation key and foil a piece is drawn with. The fixture loads a
 * few sprite and foil entries into a match client; the tests then change the owner, the health or
 * the match record and ask again. The answers follow the current state of the piece, so a view can
 * compare them to learn that its picture is out of date.
 */
#include <gtest/gtest.h>

#include "client/core/looks/GraphicSourceStrategy.h"
#include "client/core/looks/ObjectAnimationRepository.h"
#include "client/core/looks/ObjectFacingStrategy.h"
#include "client/core/looks/ObjectSpriteRepository.h"
#include "client/core/looks/SpriteAssetStrategy.h"
#include "tests/support/Match.h"

namespace quill {
namespace {

/// Ann's pieces are blue, Ben's red.
class PieceLooks : public testing::Test {
protected:
    PieceLooks() {
        // "magpie" has two rows that work together: one names its skeleton, the other a texture to
        // be swapped by colour. "squire" is left out so that the tests can use it as a piece
        // without an entry.
        client.get<ObjectSpriteRepository>().load(*platform::parseXml(R"(<List>
            <Object name="brewery" color="red" sheet="buildings" asset="Brewery"/>
            <Object name="scriptorium" sheet="buildings" asset="Desk" flip="1"/>
            <Object name="archer" sheet="units" asset="Archer"/>
            <Object name="magpie" boneAnimation="thief" asset="Thief"/>
            <Object name="magpie" colorSwap="hat" colorPrefix="hat-"/></List>)"));
        client.get<ObjectAnimationRepository>().load(
            *platform::parseXml(R"(<List><Object name="archer" foil="gold"/></List>)"));
    }
    test::MatchClient client;
};

TEST_F(PieceLooks, ComeFromASheetOrASkeletonInTheOwnersColour) {
    // A building's resting key has no suffix, while a unit's ends in "-idle". A skeleton has one
    // key for both animations, with the colour after a dot. A piece without an entry gets a
    // skeleton name made from its kind, name and colour, and a prototype as its asset. The castle
    // has no asset name, so its key starts with the dot.
    const struct {
        const char* name;
        Piece piece;
        const char* sheet;
        const char* bone;
        const char* idle;
        const char* attack;
    } rows[] = {
        {"a building", client.building("brewery", "ben", 18, 10), "buildings", "", "Brewery-red",
         "Brewery-red-attack"},
        {"a unit", client.unit("archer", "ann", 13, 10), "units", "", "Archer-blue-idle",
         "Archer-blue-attack"},
        {"a skeleton", client.unit("magpie", "ben", 19, 10), "", "thief", "Thief.red", "Thief.red"},
        {"no entry", client.unit("squire", "npc", 16, 10), "", "unit-squire-npc",
         "PrototypeUnit.npc", "PrototypeUnit.npc"},
        {"a castle", client.match().getBuildings()[1], "", "castle-neutral-red", ".red", ".red"},
    };
    const auto& looks = client.get<SpriteAssetStrategy>();
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        EXPECT_EQ(looks.getSheet(row.piece), row.sheet);
        EXPECT_EQ(looks.getBone(row.piece), row.bone);
        EXPECT_EQ(looks.getKey(row.piece, "idle"), row.idle);
        EXPECT_EQ(looks.getKey(row.piece, "attack"), row.attack);
        const std::string before = looks.getAssetComparisonRef(row.piece);
        // Gives the piece to the other player, and the neutral squire to Ben. The comparison text
        // has to change with the owner, or a captured piece would keep its old colour.
        row.piece->setOwner(row.piece->owner() == "ben" ? "ann" : "ben");
        EXPECT_NE(looks.getAssetComparisonRef(row.piece), before);
    }
    // The loop above has changed the owners: the magpie began as Ben's and is Ann's by now, hence
    // blue and not red.
    EXPECT_EQ(looks.getBoneSwapList(rows[2].piece).at(0).replacementTexture, "hat-blue");
    EXPECT_TRUE(looks.getBoneSwapList(rows[1].piece).empty());
    EXPECT_EQ(looks.getBoneForTemplate("tutorial_filler", "red"), "");
}

TEST_F(PieceLooks, LeaveRubbleWhereACastleStood) {
    const auto& looks = client.get<SpriteAssetStrategy>();
    const Piece castle = client.match().getBuildings()[0];
    // The castle's name is read from the match state at each request, so setting it after the
    // castle was placed still takes effect.
    client.state().player1_castle = "library";
    EXPECT_EQ(looks.getBone(castle), "castle-library-blue");
    // At zero health the rubble replaces the chosen castle, but the owner's colour stays in the
    // name.
    castle->setHealth(0);
    EXPECT_EQ(looks.getBone(castle), "castle-rubble-blue");
}

TEST_F(PieceLooks, AreMirroredForPlayerTwoAndByTheirOwnEntry) {
    const Piece plain = client.unit("archer", "ann", 13, 10);
    const Piece turned = client.building("scriptorium", "ann", 13, 11);
    const auto& flip = client.get<FlipInstanceStrategy>();
    EXPECT_FALSE(flip.doFlip(plain));
    EXPECT_TRUE(flip.doFlip(turned));
    // Ann is no longer the first player of the match, so her view is mirrored, and a piece without
    // a flip entry now is too.
    client.match().current()->player1 = "zoe";
    EXPECT_TRUE(flip.doFlip(plain));
}

TEST_F(PieceLooks, HaveAFoilOfTheirOwnOrTheCommonOne) {
    const auto& graphics = client.get<GraphicSourceStrategy>();
    EXPECT_EQ(graphics.getFoilEffectByName("archer"), "gold");
    // Without an entry the lookup falls back to the common foil.
    EXPECT_EQ(graphics.getFoilEffectByName("squire"), "__foil_power_green");
}

}  // namespace
}  // namespace quill

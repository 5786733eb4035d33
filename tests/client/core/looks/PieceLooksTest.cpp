/*
 * Loads small tables for sprites, sounds and positions and checks what a lookup gives when the
 * exact entry is missing. Sprites fall back from the owner's colour to the plain row, and castles
 * are made up from their name. Sounds and positions answer for any piece asked about here,
 * following the name of a variant back to the piece whose art it uses.
 */
#include <gtest/gtest.h>

#include "client/core/looks/ObjectAnimationRepository.h"
#include "client/core/looks/ObjectPositioningRepository.h"
#include "client/core/looks/ObjectSoundRepository.h"
#include "client/core/looks/ObjectSpriteRepository.h"
#include "tests/support/Match.h"

namespace quill {
namespace {

TEST(ObjectSpriteRepository, PrefersTheOwnersColourAndMakesCastles) {
    test::Client client;
    auto& sprites = client.get<ObjectSpriteRepository>();
    // Rows with a colorSwap go into a list of their own, so they do not replace the tower's
    // sprite. That is why at(1) is "roof", the second swap row and not the second row of the
    // table.
    sprites.load(*platform::parseXml(R"(<List>
        <Object name="tower" sheet="plain"/><Object name="tower" color="red" sheet="red"/>
        <Object name="tower" colorSwap="flag" colorPrefix="flag-"/>
        <Object name="tower" colorSwap="roof" flip="true"/></List>)"));
    EXPECT_EQ(sprites.getSprite("tower", "red")->sheet, "red");
    EXPECT_EQ(sprites.getSprite("tower", "npc")->sheet, "plain");
    EXPECT_FALSE(sprites.getSprite("unknown", "red"));
    EXPECT_EQ(sprites.getColors("tower")->at(1).colorSwap, "roof");
    // The word "true" does not set this flag.
    EXPECT_FALSE(sprites.getColors("tower")->at(1).flip);
    EXPECT_FALSE(sprites.getColors("castle"));

    // No row describes this castle. The entry is made from the name and the colour, and the second
    // request returns the same pointer, so it is made once and then kept.
    const auto* castle = sprites.getSprite("castle-neutral", "red");
    EXPECT_EQ(castle->boneAnimation, "castle-neutral-red");
    EXPECT_EQ(sprites.getSprite("castle-neutral", "red"), castle);
}

TEST(PieceTables, HaveAnAnswerForEveryPiece) {
    test::MatchClient client(R"({"Spell":[{"name":"hero","alt_art_source":"archer"}]})");
    auto& sounds = client.get<ObjectSoundRepository>();
    auto& positions = client.get<ObjectPositioningRepository>();
    sounds.load(*platform::parseXml(R"(<List><Object name="archer" move="FOOTSTEP"/></List>)"));
    positions.load(
        *platform::parseXml(R"(<List><Object name="archer" offsetY="13" retScale=""/></List>)"));

    EXPECT_EQ(sounds.getSoundData("__shiny_archer").move, "FOOTSTEP");
    EXPECT_EQ(sounds.getSoundData("archer").attackStartDelay, 0);
    // A row without the attribute gives 0, whereas a piece without a row gets 200.
    EXPECT_EQ(sounds.getSoundData("other").attackStartDelay, 200);
    // The lookup drops the "__shiny_" prefix, then goes from "hero" to "archer" through
    // alt_art_source and finds 13.
    EXPECT_EQ(positions.getData("__shiny_hero").offsetY, 13);
    // An empty attribute counts as not given and leaves the scale at 1.
    EXPECT_EQ(positions.getData("archer").retScale, 1);
    EXPECT_EQ(positions.getData("archer").shadowX, -999);
    EXPECT_EQ(positions.getData("other").offsetY, 0);
    EXPECT_EQ(client.get<ObjectAnimationRepository>().getAnimData("other").foil, "");
}

}  // namespace
}  // namespace quill

/*
 * Checks how packaged XML tables end up in the repositories that the client reads its looks,
 * languages and scenarios from. The load() helper writes one table and then runs the whole loader,
 * so a test builds up its tables step by step on one client and queries the repositories at the
 * end. The second test adds spell content, because the choice of an animation depends on both the
 * card and the table.
 */
#include <gtest/gtest.h>

#include "client/core/loading/LocalXMLDataLoader.h"
#include "client/core/looks/LookTables.h"
#include "client/core/looks/SpellSpriteRepository.h"
#include "client/core/matchmaking/ScenarioRepository.h"
#include "client/framework/localization/LanguageRepository.h"
#include "rules/state/cards/SpellModel.h"
#include "tests/support/Content.h"

namespace quill {
namespace {

class LocalXMLDataLoaderTest : public testing::Test {
protected:
    // Puts the rows into a List element and stores them under the table's name. The result of the
    // write is dropped on purpose; a failed write would show up as missing data in the
    // expectations. The loader takes no table name, so it runs again after each added table and
    // has to cope with tables that are not there yet.
    void load(const std::string& table, const std::string& rows) {
        (void)client.packaged.write("tables/" + table + ".xml", "<List>" + rows + "</List>");
        client.get<LocalXMLDataLoader>().load();
    }
    test::Client client;
};

TEST_F(LocalXMLDataLoaderTest, ReadsTheRowsOfEachTable) {
    load("languages", R"(<Language name="en-US" label="English"/>)");
    load("mapSprites", R"(<Object name="desert" shadow="shadow-desert"/>)");
    // The ordinal counts rows from 1, so "b" gets 2. It keeps that number although the loader runs
    // again for the tables that follow.
    load("scenarios", R"(<Match name="a"/><Match name="b" group="g"/>)");
    // The fraction of continueTime is cut off, not rounded: 100.9 becomes 100. A scale of 0 is
    // replaced by 1.
    load("animations", R"(<Animation name="cold" sheet="s" scale="2" continueTime="100.9"/>
                          <Animation name="fire" scale="0"/>)");
    // This flag is set by "1" and not by "true". For rotateImpact in the projectile table it is
    // the other way round, so the spelling matters for each attribute.
    load("effectSprites", R"(<Effect name="glow" behind="1"/><Effect name="aura" behind="true"/>)");
    // A later row with the same name replaces the earlier one as a whole. The second "bleed" names
    // no offsetX, so the value is 0 and not the 2.5 of the first row.
    load("effectIcons", R"(<Other name="x"/><Effect name="bleed" offsetX="2.5" tooltipOnly="1"/>
                           <Effect name="bleed" asset="later"/>)");
    load("projectileAnimation", R"(<Unit name="archer" offset="0,-2.5" rotateImpact="true"/>
                                   <Unit name="tower" rotateImpact="1" handler="Other"/>)");

    EXPECT_EQ(client.get<LanguageRepository>().getData("en-US")->label, "English");
    EXPECT_EQ(client.get<MapSpritesRepository>().get("desert")->shadow, "shadow-desert");
    EXPECT_EQ(client.get<ScenarioRepository>().get("b")->group, "g");
    EXPECT_EQ(client.get<ScenarioRepository>().get("b")->ordinal, 2);
    const auto& animations = client.get<AnimationRepository>();
    EXPECT_EQ(animations.getData("cold")->scale, 2);
    EXPECT_EQ(animations.getData("cold")->continueTime, 100);
    EXPECT_EQ(animations.getData("fire")->scale, 1);
    // An unknown name gives a null pointer, not an empty record, so callers have to check.
    EXPECT_EQ(animations.getData("none"), nullptr);
    EXPECT_TRUE(client.get<EffectSpriteRepository>().getData("glow")->behind);
    EXPECT_FALSE(client.get<EffectSpriteRepository>().getData("aura")->behind);
    EXPECT_EQ(client.get<EffectIconRepository>().get("bleed")->asset, "later");
    EXPECT_EQ(client.get<EffectIconRepository>().get("bleed")->offsetX, 0);
    const auto& projectiles = client.get<ProjectileMetadataRepository>();
    EXPECT_EQ(projectiles.getData("archer")->offset, (platform::Point{0, -2.5}));
    EXPECT_TRUE(projectiles.getData("archer")->rotateImpact);
    // The archer's row names no handler and gets this default, while the tower keeps the one it
    // names.
    EXPECT_EQ(projectiles.getData("archer")->handler, "StandardProjectile");
    EXPECT_FALSE(projectiles.getData("tower")->rotateImpact);
    EXPECT_EQ(projectiles.getData("tower")->handler, "Other");
}

TEST_F(LocalXMLDataLoaderTest, FindsTheAnimationThatFitsAComponentBest) {
    // "own" carries its animation in the content, tied to component number 2. "art" has no rows of
    // its own and borrows those of "table" through alt_art_source.
    test::loadContent(client, R"({"Spell": [
        {"name":"own","spell_animations":"2|mine"}, {"name":"art","alt_art_source":"table"},
        {"name":"table"}, {"name":"plain"}]})");
    load("spellAnimations", R"(<Spell spell="table" compNum="2" animationName="second"/>
                               <Spell spell="table" comp="burn" animationName="burning"/>
                               <Spell spell="table" animationName="any" type="tiles" fadeIn="1"/>
                               <Spell comp="burn" animationName="fire"/>
                               <Spell spell="__summon_unit" animationName="summon"/>
                               <Spell spell="__default"/>)");
    const struct {
        const char* card;
        const char* component;
        int index;
        const char* animation;
    } rows[] = {
        {"own", "burn", 1, "mine"},     {"own", "burn", 0, "fire"},
        {"table", "burn", 1, "second"}, {"table", "burn", 0, "burning"},
        {"art", "freeze", 0, "any"},    {"plain", "freeze", 1, ""},
    };
    const auto& sprites = client.get<SpellSpriteRepository>();
    for (const auto& row : rows) {
        SCOPED_TRACE(std::string(row.card) + " " + row.component);
        const auto card = client.get<SpellModel>().getSpell(row.card, "1");
        EXPECT_EQ(sprites.getData(*card, row.component, row.index)->animationName, row.animation);
    }
    EXPECT_EQ(sprites.getSummonUnit()->animationName, "summon");
    // The row gives neither type nor chainTime, so these two are the defaults.
    EXPECT_EQ(sprites.getSummonUnit()->type, "center");
    EXPECT_EQ(sprites.getSummonUnit()->chainTime, 0);
}

}  // namespace
}  // namespace quill

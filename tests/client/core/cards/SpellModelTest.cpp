/*
 * Checks how rows of the content become cards with components, and what can be asked of them
 * afterwards. The model joins a card with the components it names, adds a foil twin under a
 * prefixed name and keeps the titles of both. On top of that a card answers for the order of its
 * components, its animations and its targets, and GetCardInfo turns a card's name into its base,
 * art source, title, value or image. Every test loads the same small table into a client of its
 * own.
 */
#include <gmock/gmock.h>

#include "base/Debug.h"
#include "rules/state/cards/CardImageLocationRepository.h"
#include "rules/state/cards/GetCardInfo.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/cards/SpellModel.h"
#include "tests/support/Content.h"

namespace quill {
namespace {

// Card a names a component "gone" that has no row, b takes its art from c, and c has a picture of
// another name.
constexpr const char* CARDS = R"({
    "SpellComponent": [{"name":"slash","handler":"DamageSpell","value":[3],"modifier":["m"]},
                       {"name":"build","handler":"ConstructSpell","value":["__spell_name"]}],
    "Spell": [{"name":"a","cost":2,"component":["slash","gone","build"],
               "faction_component":["pirates,f1","ninjas,f2"],"unitType_component":["elf,u1"],
               "spell_animations":"1|cut,3|boom|T|S,3|bang"},
              {"name":"b","team":"pirates","spell_type":"support_unit","unitOrBuildingDisplay":"u",
               "alt_art_source":"c","target_value":"damaged,melee"},
              {"name":"c","spell_type":"unit","graphicOverride":"picture"}],
    "Localization": [{"key":"spell.title.a","text":"Alder"}]})";

TEST(SpellModel, GivesEachCardAFoilTwinWithComponentsOfItsOwn) {
    test::Client client;
    loadContent(client, CARDS);
    auto& cards = client.get<SpellModel>();
    const Spell* base = cards.getSpell("a", "1");
    const Spell* foil = cards.getSpell("__shiny_a", "1");
    ASSERT_TRUE(base && foil);
    EXPECT_EQ(foil->name, "__shiny_a");
    EXPECT_EQ(foil->cost, 2);
    EXPECT_EQ(foil->shiny_set, "a");
    EXPECT_EQ(foil->teamString, "neutral");
    // Three components are named, but "gone" is left out, so "build" moves up to index 1.
    ASSERT_EQ(foil->components.size(), 2u);
    EXPECT_EQ(foil->components[1]->name, "build");
    // The foil has copies, while the base card shares the very object that the model gives out.
    // Whoever changes a component of the base card changes it for other holders too, but not for
    // the foil.
    EXPECT_NE(foil->components[0], base->components[0]);
    EXPECT_EQ(base->components[0].get(), cards.getSpellComp("slash", "1"));
    const auto& labels = *cards.fastUncheckedGetLabels("1");
    EXPECT_EQ(labels.at("a"), "Alder");
    EXPECT_EQ(labels.at("__shiny_a"), "Alder");
    EXPECT_FALSE(cards.fastUncheckedGetIndex("2"));

    // The spell_type "unit" alone doesn't make c a unit; b has "support_unit" and a unit to
    // display.
    EXPECT_TRUE(cards.getSpell("b", "1")->isUnit);
    EXPECT_FALSE(cards.getSpell("c", "1")->isUnit);
}

TEST(SpellModel, LeavesOutAComponentThatDoesntExistAndSaysSo) {
    test::Client client;
    std::vector<std::string> log;
    // Set before the content is loaded, so that a message is caught whether it comes while loading
    // or at the first lookup.
    client.get<Debug>().writeTo([&](std::string_view line) { log.emplace_back(line); });
    loadContent(client, CARDS);
    client.get<SpellModel>().getSpell("a", "1");
    // A single line is expected, so the foil twin must not report the same gap again.
    EXPECT_THAT(log, testing::ElementsAre(testing::HasSubstr("gone")));
}

TEST(Spell, CountsItsComponentsAndThenTheConditionalOnes) {
    test::Client client;
    loadContent(client, CARDS);
    const Spell& card = *client.get<SpellModel>().getSpell("a", "1");
    // Stands for components that aren't in the card's own list. The last row gives it the name of
    // component 0 and still expects -1: own components are known by identity, conditional ones by
    // name.
    SpellComponent other;
    const struct {
        const SpellComponent* component;
        const char* name;
        int ordinal;
    } rows[] = {
        {card.components[0].get(), "", 0},
        {card.components[1].get(), "", 1},
        {&other, "f1", 2},
        {&other, "f2", 3},
        {&other, "u1", 4},
        {&other, "slash", -1},
    };
    for (const auto& row : rows) {
        other.name = row.name;
        // The count runs through the two components that exist, 0 and 1, then the faction ones, 2
        // and 3, then the one for the unit type, 4, which is the last.
        EXPECT_EQ(card.getCompOrdinal(row.component), row.ordinal);
        EXPECT_EQ(card.isLastComp(row.component), row.ordinal == 4);
    }
}

TEST(Spell, KnowsItsOwnAnimationsAndTargets) {
    test::Client client;
    loadContent(client, CARDS);
    const Spell& card = *client.get<SpellModel>().getSpell("a", "1");
    EXPECT_EQ(card.getAnimationForComp(1)->animationName, "cut");
    // An entry reads number, name, type and sound. The first one stops after the name, so its type
    // falls back to "center".
    EXPECT_EQ(card.getAnimationForComp(1)->type, "center");
    EXPECT_FALSE(card.getAnimationForComp(2));
    // Component 3 is listed twice and the later entry wins as a whole: the sound S of "boom"
    // doesn't carry over to "bang".
    EXPECT_EQ(card.getAnimationForComp(3)->animationName, "bang");
    EXPECT_EQ(card.getAnimationForComp(3)->sound, "");
    EXPECT_TRUE(client.get<SpellModel>().getSpell("b", "1")->hasTargetValue("melee"));
    // Whole entries of the comma list are compared, not parts of them.
    EXPECT_FALSE(client.get<SpellModel>().getSpell("b", "1")->hasTargetValue("mel"));
}

TEST(GetCardInfo, FindsWhatACardsNameStandsFor) {
    test::Client client;
    loadContent(client, CARDS);
    client.get<CardImageLocationRepository>().loadXml(
        *platform::parseXml(R"(<List><Card name="a" location="shared" x="30"/></List>)"));
    const auto& info = client.get<GetCardInfo>();
    auto& cards = client.get<SpellModel>();
    const Spell& foil = *cards.getSpell("__shiny_a", "1");
    EXPECT_TRUE(GetCardInfo::isShinyFromName("__shiny_a"));
    // The prefix includes its closing underscore.
    EXPECT_FALSE(GetCardInfo::isShinyFromName("__shinya"));
    EXPECT_EQ(GetCardInfo::getBaseSpellName("__shiny_a"), "a");
    EXPECT_EQ(info.getSourceName("__shiny_a", "1"), "a");
    // The foil prefix goes first, and then b leads to c, its alt_art_source.
    EXPECT_EQ(info.getSourceName("__shiny_b", "1"), "c");
    EXPECT_EQ(info.getTitleFromName("__shiny_a", "1"), "Alder");
    // The value "__spell_name" in the component "build" is replaced by the card's source name: a
    // for this foil, and c for the foil of b below.
    EXPECT_EQ(info.getBuildingFromSpell(foil), "a");
    EXPECT_EQ(info.getValueFromComp("__shiny_b", *cards.getSpellComp("build", "1"), "1"), "c");
    // A plain value is given as it stands, so the card needn't exist; asking for the title of such
    // a card throws.
    EXPECT_EQ(info.getValueFromComp("unknown", *cards.getSpellComp("slash", "1"), "1"), "3");
    EXPECT_THROW(info.getTitleFromName("unknown", "1"), std::runtime_error);
    EXPECT_EQ(info.getImageFromName("__shiny_a", "1"), "shared");
    EXPECT_EQ(info.getImageFromName("c", "1"), "picture");
    // Without a version the card's own picture isn't taken into account and the name itself comes
    // back.
    EXPECT_EQ(info.getImageFromName("c"), "c");
}

}  // namespace
}  // namespace quill

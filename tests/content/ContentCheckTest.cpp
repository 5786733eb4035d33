#include <gmock/gmock.h>
#include <unistd.h>

#include <cstdlib>
#include <fstream>

#include "content/pack/ContentCheck.h"
#include "tests/support/Folder.h"

namespace pack {
namespace {

namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

/// The game's own content, to which a test adds what shall be found.
const ContentTables& gameContent() {
    const char* root = std::getenv("QUILL_ROOT");
    static const ContentTables CONTENT =
        readContentTables(fs::path(root ? root : ".") / "content/game");
    return CONTENT;
}

std::vector<std::string> faultsWith(const char* table, const std::string& row) {
    ContentTables tables = gameContent();
    tables[table].push_back({boost::json::parse(row).as_object(), "here:7"});
    return ContentCheck(tables).faults();
}

TEST(ContentCheck, FindsNoFaultInTheGamesOwnContent) {
    EXPECT_THAT(ContentCheck(gameContent()).faults(), IsEmpty());
}

TEST(ContentCheck, NamesTheRowAndWhatIsWrongWithIt) {
    const struct {
        const char* table;
        const char* row;
        const char* fault;
    } rows[] = {
        {"Team", R"({"name":"snails","colour":"green"})", "has no column \"colour\""},
        {"Team", R"({"name":"pirates"})", "there is another \"pirates\""},
        {"Team", R"({"name":"snails","active":"yes"})", "\"active\" is a number, not \"yes\""},
        {"Team", R"({"name":"snails","ordinal":1.5})", "\"ordinal\" is a whole number, not 1.5"},
        {"Team", R"({"name":["snails"]})", "\"name\" is no list"},
        {"Spell", R"({"name":"a","cost":21})", "\"cost\" is from 0 to 20, not 21"},
        {"Spell", R"({"name":"a","team":"elves"})", "names \"elves\", which is in no table Team"},
        {"Spell", R"({"name":"a","component":["b"]})", "names \"b\""},
        {"Spell", R"({"name":"a","target_type":"enemy"})", "\"target_type\" is one of"},
        {"Spell", R"({"name":"a","target_value":"damaged,stat|attack:most:3"})",
         "stat|attack:most:3"},
        {"Spell", R"({"name":"a","target_type":"area","target_value":"damaged"})",
         "no card can be put on \"damaged\""},
        {"Spell", R"({"name":"a","target_type":"unit","target_value":"creatureType|elf"})",
         "no unit has the creature type \"elf\""},
        {"Spell", R"({"name":"a","target_type":"friendlyUnit","component":["bless","freeze"]})",
         "\"freeze\" never hits what the card is aimed at"},
        {"DefaultDeck", R"({"name":"a","team":["pirates"],"cards":["squire,3"]})",
         "\"squire\" is of another faction"},
        {"Spell", R"({"name":"a","restrictions":"requireFullMoon"})",
         "the rules know no restriction \"requireFullMoon\""},
        {"Spell", R"({"name":"a","trapReveal":"into_the_fog"})",
         "there is no text \"spell.title.into_the_fog\""},
        {"Spell", R"({"name":"a","rebound":1})", "a card that rebounds needs another"},
        {"Spell", R"({"name":"a","abilityText":["b"]})", "there is no text \"card.augment.b\""},
        {"Card", R"({"name":"a","spell_name":"__shiny_squire"})", "there is no text"},
        {"SpellComponent", R"({"name":"a","handler":"Damage"})", "there is no handler \"Damage\""},
        {"SpellComponent", R"({"name":"a","handler":"DamageSpell","value":["lots"]})",
         "\"value\" is an amount, not \"lots\""},
        {"SpellComponent", R"({"name":"a","handler":"HealSpell"})", "HealSpell needs a value"},
        {"SpellComponent", R"({"name":"a","handler":"MindControlSpell","command":"for_ever"})",
         "MindControlSpell knows no command \"for_ever\""},
        {"SpellComponent",
         R"({"name":"a","handler":"FearSpell","area":"everywhere","v2TargetOptions":"random"})",
         "\"everywhere\" hits all, not a random one"},
        {"SpellComponent", R"({"name":"a","handler":"FearSpell","area":"wide"})",
         "\"wide\" is no area"},
        {"SpellComponent", R"({"name":"a","handler":"FearSpell","targets":"enemy_unit"})",
         "\"enemy_unit\" are no targets"},
        {"SpellComponent", R"({"name":"a","handler":"EffectSpell","value":["b|2"]})",
         "names \"b\", which is in no table Effect"},
        {"SpellComponent",
         R"({"name":"a","handler":"FearSpell","v2TargetOptions":"health:min:3,freindly"})",
         "not \"freindly\""},
        {"Effect", R"({"name":"a","effect":["armour"],"value":["1"]})",
         "the rules know no \"armour\""},
        {"Effect", R"({"name":"a","effect":["armor"],"value":["much"]})",
         "takes a number, not \"much\""},
        {"Effect", R"({"name":"a","effect":["aura_enemy"],"value":["b"]})", "names \"b\""},
        {"Effect", R"({"name":"a","effect":["armor"],"value":["1"],"stack":[1,2]})",
         "\"stack\" is longer than \"effect\""},
        {"Building", R"({"name":"a","health":1,"max_range":1,"synergy_bonus":"elf,blessed"})",
         "no unit has the creature type \"elf\""},
        {"Building", R"({"name":"a","health":1,"max_range":1,"bonusCreatureType":["any"]})",
         "no unit has the creature type \"any\""},
        {"Building", R"({"name":"a","health":1,"max_range":1,"special":["unitCost"]})",
         "differ in length"},
        {"Building", R"({"name":"a","max_range":1})", "the row needs a \"health\""},
        {"Map", R"({"name":"a","side1_buildable":"12,10|13,15","side2_buildable":"18,10",
                    "side1_spawn":"12,10","side2_spawn":"18,10?19,10|20,14","mid_spawn":"16,12",
                    "teleport_spawn":"16,12"})",
         "\"side1_buildable\" is a zone of the board"},
        {"StoreEvent", R"({"name":"a","starts":"1.5.2024","ends":"2024/5/3"})",
         "\"starts\" is a date"},
        {"Card", R"({"name":"a","spell_name":"powder_burst"})",
         "no text \"spell.title.powder_burst\""},
        {"DefaultDeck", R"({"name":"a","team":["crusaders"],"cards":["squire,3","archer,4"]})",
         "\"archer,4\" is no card"},
        {"CardBundleItem",
         R"({"name":"a","bundle_name":"goose_company","item":"griffon","quantity":1})",
         "\"griffon\" goes only into decks of one faction"},
        {"Scenario",
         R"({"name":"a","side1_team":["pirates"],"side2_team":["pirates"],"side1_hand":4,
                         "side1_cards":["deckhand,3"],"side2_cards":["deckhand,3"]})",
         "\"side1_cards\" has too few cards"},
        {"Scenario", R"({"name":"a","side1_team":["pirates"],"side2_team":["pirates"],
                         "side1_cards":["deckhand,3"],"side2_cards":["deckhand,3"],
                         "side1_pieces":["archer,21,12"]})",
         "\"archer,21,12\" is no unit or castle with its tile"},
        {"Scenario", R"({"name":"a","side1_team":["pirates"],"side2_team":["pirates"],
                         "side1_cards":["deckhand,3"],"side2_cards":["deckhand,3"],
                         "side1_pieces":["archer,14,12"],"side2_pieces":["castle,14,12"]})",
         "\"castle,14,12\" stands where another piece is"},
        {"Ranks", R"({"name":31,"badge_level":4,"reward":["pack,elves"]})",
         "\"reward\" is a reward such as"},
        {"Quest", R"({"name":"a","counter":"win","quantity":1})",
         "there is no text \"quest.title.a\""},
        {"Elves", R"({"name":"a"})", "the game has no table \"Elves\""},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.row);
        const auto faults = faultsWith(row.table, row.row);
        ASSERT_FALSE(faults.empty());
        EXPECT_THAT(faults[0], HasSubstr("here:7: "));
        EXPECT_THAT(faults[0], HasSubstr(row.fault));
    }
}

TEST(ContentCheck, TakesNamesThatEndInTheNameOfACard) {
    const char* row =
        R"({"name":"card_limit_squire","effect":["card_limit_squire"],"value":["1"]})";
    EXPECT_THAT(faultsWith("Effect", row), IsEmpty());
}

TEST(ContentCheck, MissesWhatTheGameCantDoWithout) {
    ContentTables tables = gameContent();
    tables.erase("Store");
    for (ContentRow& row : tables["GameConfig"]) row.data.erase("spellHandMax");
    tables["SpellComponent"].erase(
        std::ranges::find(tables["SpellComponent"], "rebound",
                          [](const ContentRow& row) { return row.text("name"); }));
    EXPECT_THAT(ContentCheck(tables).faults(),
                ElementsAre("\"GameConfig\" needs the setting \"spellHandMax\"",
                            "the content has no table \"Store\"",
                            "the table \"SpellComponent\" needs a row \"rebound\""));
}

TEST(ContentTables, BringBackEachYearWhatHasNone) {
    ContentTables tables;
    tables["StoreEvent"].push_back(
        {{{"name", "feast"}, {"starts", "12/24"}, {"ends", "12/31"}}, ""});
    tables["StoreEvent"].push_back({{{"name", "opening"}, {"starts", "2026/5/1"}}, ""});
    tables["Localization"].push_back({{{"key", "storeEvent.body.feast"}, {"text", "Eat!"}}, ""});
    const ContentTables dated = withYears(tables, 2027);
    const auto& events = dated.at("StoreEvent");
    EXPECT_EQ(events[0].text("name"), "feast_2026") << "it may last until January";
    EXPECT_EQ(events[1].text("starts"), "2027/12/24");
    EXPECT_EQ(events.back().text("name"), "opening");
    EXPECT_EQ(dated.at("Localization")[2].text("key"), "storeEvent.body.feast_2027");
}

TEST(ContentTables, KnowTheLineOfEachRow) {
    const test::Folder temporary;
    const fs::path& folder = temporary.path;
    std::ofstream(folder / "Team.json") << "[\n{\"name\": \"}\\\"{\",\n \"list\": [{}]},\n\n{}]";
    const auto rows = readContentTables(folder)["Team"];
    std::ofstream(folder / "Team.json") << "[\n{\"name\": \"a\"},\n{\"name\" \"b\"}]";
    std::string fault;
    try {
        readContentTables(folder);
    } catch (const std::exception& error) {
        fault = error.what();
    }
    ASSERT_EQ(rows.size(), 2u);
    EXPECT_THAT(rows[0].place, HasSubstr("Team.json:2"));
    EXPECT_THAT(rows[1].place, HasSubstr("Team.json:5"));
    EXPECT_THAT(fault, HasSubstr("Team.json:3: this is no JSON"));
}

}  // namespace
}  // namespace pack

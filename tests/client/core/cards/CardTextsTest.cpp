/*
 * Checks the texts on a card: its description, with the values filled in and the wording changed
 * for hero mode, and the name of its type.
 */
#include <gtest/gtest.h>

#include "client/core/cards/CardTexts.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"
#include "tests/support/Match.h"

namespace quill {
namespace {

TEST(CardDescriptionStrategy, FillsInTheValuesAndRewordsHeroMode) {
    test::MatchClient client(R"({"Spell": [{"name": "a", "textValue": [3]}],
        "Localization": [{"key": "spell.longText.a",
            "text": "SLUGGISH\nCastle #*, Castle. TELEPORT\nTELEPORT IMMOBILE"}]})");
    const auto& texts = client.get<CardDescriptionStrategy>();
    // Without a match only the placeholder changes, and the foil uses the text of its base card.
    EXPECT_EQ(texts.build("__shiny_a", "1"),
              "SLUGGISH\nCastle 3, Castle. TELEPORT\nTELEPORT IMMOBILE");
    EXPECT_EQ(texts.build("unknown", "1"), "");

    auto match = test::matchRecord();
    match["gameMode"] = "hero";
    client.play(test::matchState(), match);
    // Hero mode drops the keywords along with a line break after them and rewords the first Castle
    // only. The spaces before TELEPORT and IMMOBILE remain, hence two at the end.
    EXPECT_EQ(texts.build("a", "1"), "Hero 3, Castle.  ");
}

TEST(CardTypeStrategy, SaysWhatACardIs) {
    test::Client client;
    loadContent(client, test::gameContent());
    const struct {
        const char* card;
        const char* type;
    } rows[] = {{"banner_hare", "Hare Knight"}, {"brewery", "Building"}, {"broadside", ""}};
    for (const auto& row : rows) {
        // The result is followed unchecked, so these cards must exist in the game's content.
        const Spell& card = *client.get<SpellModel>().getSpell(row.card, "1");
        EXPECT_EQ(client.get<CardTypeStrategy>().get(card, "1"), row.type);
    }
}

}  // namespace
}  // namespace quill

/*
 * Checks how settings are read from content, for the rules of a match and for the client's own
 * limits. GameConfig answers by key and version, and converts loosely typed values when it is
 * asked. MetaGameConfig instead keeps one current set of limits, which newly loaded content may
 * change, and announces each change by an event.
 */
#include <gtest/gtest.h>

#include "client/core/content/MetaGameConfig.h"
#include "rules/state/content/GameConfig.h"
#include "tests/support/Content.h"

namespace quill {
namespace {

TEST(GameConfig, ReadsSwitchesAndNumbersByItsOwnRules) {
    // Among strings just "1" switches something on, while numbers do so unless they are zero. So
    // "2.7" as a string is off but reads as 2, and -0.5 is on but is cut to 0. 4294967297 is 2^32
    // + 1 and wraps to 1.
    const struct {
        const char* value;
        bool on;
        int number;
    } rows[] = {
        {R"("1")", true, 1},     {R"("0")", false, 0}, {R"("true")", false, 0},
        {R"("yes")", false, 0},  {R"("")", false, 0},  {"2", true, 2},
        {"0", false, 0},         {"true", true, 1},    {"false", false, 0},
        {"null", false, 0},      {"-0.5", true, 0},    {R"("2.7")", false, 2},
        {"4294967297", true, 1},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.value);
        test::Client client;
        loadContent(client,
                    platform::parseJson(std::string(R"({"GameConfig":[{"k":)") + row.value + "}]}")
                        ->get_object());
        EXPECT_EQ(client.get<GameConfig>().getBoolean("k", "1"), row.on);
        EXPECT_EQ(client.get<GameConfig>().getNumber("k", "1"), row.number);
    }
}

TEST(GameConfig, JoinsItsRowsAndKnowsWhatBuildingsMayNotHave) {
    test::Client client;
    auto& config = client.get<GameConfig>();
    loadContent(client,
                R"({"GameConfig":[{"a":1,"buildingEffectsForbidden":"bleed,stun"},{"a":2}]})");
    loadContent(client, R"({"Building":[{}]})", "bare");
    EXPECT_EQ(config.getNumber("a", "1"), 2);
    EXPECT_FALSE(config.buildingEffectAllowed("stun", "1"));
    EXPECT_TRUE(config.buildingEffectAllowed(" stun", "1"));
    EXPECT_TRUE(config.buildingEffectAllowed("stun", "bare"));
    EXPECT_FALSE(config.getBoolean("a", "bare"));
}

TEST(MetaGameConfig, KeepsTheNewestRow) {
    test::Client client;
    // Fetched before any content is loaded, which shows the default of 40.
    auto& limits = client.get<MetaGameConfig>();
    EXPECT_EQ(limits.deckSizeMinimum, 40);
    int updates = 0;
    client.listen(MetaGameConfigEvent::UPDATE, [&](const Nothing&) { ++updates; });
    loadContent(
        client,
        R"({"MetaGameConfig":[{"time":100,"maxDeckSlots":1,"sealedPriceCP":7},{"time":200}]})",
        "a");
    // Time 50 is older than the 100 already taken, so this row is ignored. In "c" an equal time of
    // 100 is enough, and the row with 200 does not stand in its way.
    loadContent(client, R"({"MetaGameConfig":[{"time":50,"maxDeckSlots":2}]})", "b");
    EXPECT_EQ(limits.maxDeckSlots, 1);
    loadContent(client, R"({"MetaGameConfig":{"x":{"time":100,"maxDeckSlots":3}}})", "c");
    loadContent(client, R"({"Building":[{}]})", "d");
    EXPECT_EQ(limits.maxDeckSlots, 3);
    // The row in "c" gives no price, so the 7 from "a" is kept. The two updates are those of "a"
    // and "c"; content without the table causes none.
    EXPECT_EQ(limits.sealedPriceCP, 7);
    EXPECT_EQ(limits.deckSizeMinimum, 40);
    EXPECT_EQ(updates, 2);
}

}  // namespace
}  // namespace quill

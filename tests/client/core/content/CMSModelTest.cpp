/*
 * Checks how content tables are looked up by version and name, and how rows become units and
 * effects. Content is loaded first, then read raw from CMSModel or as objects from the models
 * built on it. A missing table or row gives an empty result, while an unknown version or an empty
 * version or table name raises an exception.
 */
#include <gtest/gtest.h>

#include "rules/state/content/CMSModel.h"
#include "rules/state/pieces/EffectsModel.h"
#include "rules/state/pieces/UnitModel.h"
#include "tests/support/Content.h"

namespace quill {
namespace {

template <class Function>
std::string errorOf(Function function) {
    // "none" stands for a call that did not throw, so a missing exception fails the comparison
    // with a readable text.
    try {
        function();
    } catch (const std::exception& error) {
        return error.what();
    }
    return "none";
}

TEST(CMSModel, GivesTablesAsListsOrMapsAndNoneWhenTheyAreEmpty) {
    test::Client client;
    // Content loaded without a version counts as version "1". One entry is enough for a table; the
    // empty list and the plain string are treated like a missing name.
    loadContent(client, R"({"locale":"de","List":[{}],"Map":{"a":{}},"Empty":[],"Text":"x"})");
    const CMSModel& cms = client.get<CMSModel>();
    EXPECT_TRUE(cms.getTable("1", "List"));
    EXPECT_TRUE(cms.getTable("1", "Map"));
    EXPECT_FALSE(cms.getTable("1", "Empty"));
    EXPECT_FALSE(cms.getTable("1", "Text"));
    EXPECT_FALSE(cms.getTable("1", "Missing"));
    EXPECT_TRUE(cms.hasLocale("1", "de"));
    EXPECT_FALSE(cms.hasLocale("1", "en-US"));
}

TEST(CMSModel, NamesTheFaultOfARequestWithoutContent) {
    test::Client client;
    CMSModel& cms = client.get<CMSModel>();
    auto& units = client.get<UnitModel>();
    auto& effects = client.get<EffectsModel>();
    EXPECT_EQ(errorOf([&] { cms.getTable("", "Unit"); }), "null version request");
    EXPECT_EQ(errorOf([&] { cms.getTable("1", ""); }), "null table");
    EXPECT_EQ(errorOf([&] { cms.getTable("1", "Unit"); }), "version does not exist");
    EXPECT_EQ(errorOf([&] { units.get("a", ""); }), "null version request");
    EXPECT_EQ(errorOf([&] { effects.get("a", ""); }), "null version error");
    EXPECT_EQ(errorOf([&] { effects.get("a", "1"); }), "version does not exist");

    // Nothing of a failed request stays behind.
    loadContent(client, R"({"Effect":[{"name":"a"}]})");
    // The same name and version failed just above, so a remembered failure would show here.
    EXPECT_TRUE(effects.get("a", "1"));
}

TEST(CMSTableModel, KeepsVersionsApartAndTakesTheLaterOfTwoRows) {
    test::Client client;
    // Both rows are named a, and health 2 of the later one wins over 1. The pointer taken next
    // must stay the same when another version is loaded. In the map form the unit is found by its
    // name field, not by the key x.
    loadContent(client, R"({"Unit":[{"name":"a","health":1},{"name":"a","health":2}]})", "old");
    const Unit* before = client.get<UnitModel>().get("a", "old");
    loadContent(client, R"({"Unit":{"x":{"name":"a","health":3}}})", "new");
    EXPECT_EQ(client.get<UnitModel>().get("a", "old"), before);
    EXPECT_EQ(before->health, 2);
    EXPECT_EQ(client.get<UnitModel>().get("a", "new")->health, 3);
    EXPECT_FALSE(client.get<UnitModel>().get("b", "new"));
}

}  // namespace
}  // namespace quill

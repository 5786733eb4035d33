/*
 * Checks which game modes and factions a player is offered, and in what order. The lists from
 * all() are filtered and sorted by ordinal, while get() also finds rows that are not offered, so
 * that something no longer on offer can still be looked up by name.
 */
#include <gmock/gmock.h>

#include "client/core/factions/TeamsModel.h"
#include "rules/state/content/GameModesModel.h"
#include "rules/state/outside/RuleSwitches.h"
#include "tests/support/Content.h"

namespace quill {
namespace {

using testing::ElementsAre;

template <class Row>
std::vector<std::string> namesOf(const std::vector<const Row*>& rows) {
    std::vector<std::string> names;
    for (const Row* row : rows) names.push_back(row->name);
    return names;
}

TEST(GameModesModel, OffersWhatIsLiveAndInBetaAllThatIsActive) {
    test::Client client;
    loadContent(client, R"({"GameMode": [
        {"name":"hero","active":1,"ordinal":2,"exclude_pirates":"a,b"},{"name":"old","live":1},
        {"name":"standard","active":1,"live":1,"ordinal":1},{"name":"late","active":1,"ordinal":1}]})");
    auto& modes = client.get<GameModesModel>();
    // Outside beta a mode must be both active and live, which leaves out "old", as it is not
    // active. In beta active is enough: "standard" and "late" share ordinal 1 and keep the order
    // of their rows, and "hero" with 2 follows.
    EXPECT_THAT(namesOf(modes.all("1")), ElementsAre("standard"));
    client.get<RuleSwitches>().beta = true;
    EXPECT_THAT(namesOf(modes.all("1")), ElementsAre("standard", "late", "hero"));
    EXPECT_TRUE(modes.get("old", "1"));
    // An empty name gives nothing, even with a version that does not exist.
    EXPECT_FALSE(modes.get("", "no such version"));
    EXPECT_THAT(modes.get("hero", "1")->excludeCards_pirates, ElementsAre("a", "b"));
}

TEST(TeamsModel, OffersActiveFactionsInTheirOrder) {
    test::Client client;
    loadContent(client, R"({"Team": [{"name":"b","active":1,"ordinal":2},{"name":"c"},
                                     {"name":"a","active":1,"ordinal":1}]})");
    EXPECT_THAT(namesOf(client.get<TeamsModel>().all("1")), ElementsAre("a", "b"));
    // c is not active and so not in the list above, but can still be found.
    EXPECT_TRUE(client.get<TeamsModel>().get("c", "1"));
}

}  // namespace
}  // namespace quill

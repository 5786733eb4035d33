/*
 * Pins down how a player's gold moves between the maximum, the configured limit and zero, and what
 * effects on the castle do to that maximum. Each row or test builds its own client from the same
 * small tables, so no gold or effect carries over.
 */
#include <gtest/gtest.h>

#include "rules/play/hand/MaxGoldStrategy.h"
#include "rules/play/hand/PlayerResourceModel.h"
#include "rules/state/match/ResourceEvent.h"
#include "rules/state/pieces/EffectsModel.h"
#include "tests/support/Match.h"

namespace quill {
namespace {

// A goldLimit of 0 means no limit: 12 gold and a gain of 1 with overflow make 13.
constexpr const char* TABLES = R"({"GameConfig": [{"goldLimit": 0}],
    "Building": [{"name": "castle", "main_base": 1}],
    "Effect": [{"name": "tax", "effect": ["reduceGold"], "value": ["1.5"], "stack": [9]}]})";

TEST(PlayerResourceModel, GainsUpToTheMaximumAndTheLimit) {
    const struct {
        int limit, gold, gain;
        bool overflow;
        int after;
    } rows[] = {
        {0, 4, 3, false, 5},    {0, 12, 1, false, 5}, {0, 12, 1, true, 13},  {10, 9, 5, true, 10},
        {10, 12, -1, true, 10}, {0, 3, -5, true, -2}, {0, 12, 0, false, 12},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.gold);
        std::string tables = TABLES;
        // The first "0}" in the tables ends the goldLimit entry, so replacing its one character
        // turns 0 into 10. An earlier entry with the same ending would be changed instead.
        tables.replace(tables.find("0}"), 1, std::to_string(row.limit));
        test::MatchClient client(tables.c_str());
        auto& gold = client.get<PlayerResourceModel>();
        int updates = 0;
        client.listen(ResourceEvent::UPDATE, [&] { ++updates; });
        gold.setGold("ann", row.gold);
        // The maximum is 5. Without overflow 4 + 3 stops there and 12 + 1 even drops to it. With
        // overflow the limit decides, so 9 + 5 and 12 - 1 both end at 10. A negative gain may pass
        // zero: 3 - 5 is -2.
        gold.gainGold("ann", row.gain, row.overflow);
        EXPECT_EQ(gold.getGold("ann"), row.after);
        // setGold sends one update and gainGold another, except for a gain of 0, which leaves even
        // 12 gold alone.
        EXPECT_EQ(updates, row.gain == 0 ? 1 : 2);
    }
}

TEST(PlayerResourceModel, PaysAndOwesTreasure) {
    test::MatchClient client(TABLES);
    auto& gold = client.get<PlayerResourceModel>();
    // Unlike a negative gain, lose stops at zero.
    gold.lose("ben", 9);
    EXPECT_EQ(gold.getGold("ben"), 0);
    gold.gainTreasure("ben", 3);
    gold.gainTreasure("ben", -1);
    EXPECT_EQ(client.match().getTreasureAmount("ben"), 2);
    gold.setGold("npc", 9);
    EXPECT_EQ(gold.getGold("npc"), 0);
    client.match().clear();
    gold.gainGold("ann", 3, true);
    EXPECT_EQ(gold.getGold("ann"), 0);
}

TEST(PlayerResourceModel, KnowsWhatAPlayerCanPay) {
    const struct {
        const char* scenario;
        bool isReplay, allowed;
    } rows[] = {
        {"", false, false}, {"nux_1_jun_2017", false, true}, {"nux_1_jun_2017", true, false}};
    for (const auto& row : rows) {
        SCOPED_TRACE(row.scenario);
        test::MatchClient client(TABLES);
        client.match().current()->scenario = row.scenario;
        client.match().current()->isReplay = row.isReplay;
        EXPECT_TRUE(client.get<PlayerResourceModel>().goldCheck("ann", 5));
        EXPECT_EQ(client.get<PlayerResourceModel>().goldCheck("ann", 6), row.allowed);
    }
}

TEST(MaxGoldStrategy, LosesWhatTheCastleSuffers) {
    test::MatchClient client(TABLES);
    const auto& most = client.get<MaxGoldStrategy>();
    client.match().getBuildings()[0]->addEffect(client.get<EffectsModel>().get("tax", "1"), 1);
    // Two results in one number: a real maximum of 3 in the tens, a displayed 5 in the units. One
    // stack takes 1.5 from 5; the nine stacks below would take 13.5, so the maximum stops at 0.
    EXPECT_EQ(most.getRealMax("ann") * 10 + most.getDisplayMax("ann"), 35);
    client.match().getBuildings()[0]->addEffect(client.get<EffectsModel>().get("tax", "1"), 8);
    EXPECT_EQ(most.getRealMax("ann"), 0);
    EXPECT_EQ(most.getRealMax("npc") * 10 + most.getLevel("npc"), 4);
}

}  // namespace
}  // namespace quill

/*
 * Tests how a map reads its zones from the text of a table row and which picture it takes as its
 * background.
 */
#include <gmock/gmock.h>

#include "platform/data/Json.h"
#include "rules/state/map/Map.h"

namespace quill {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

Map loaded(const char* row) {
    Map map;
    map.load(platform::parseJson(row)->get_object());
    return map;
}

TEST(Map, ReadsItsZones) {
    // Tiles are parted by | or by ?, and side1_spawn keeps them in the order written.
    const Map map = loaded(R"({"side1_buildable":"12,10|13,14","side1_spawn":"14,12?13,10|13,11",
        "side2_spawn":"13,11|12,10","side2_forbid_enemy":"20,12","mid_spawn":"15,9|999999999,10"})");
    EXPECT_THAT(*map.getUnitSpawnRect(1), ElementsAre(Tile{14, 12}, Tile{13, 10}, Tile{13, 11}));
    EXPECT_THAT(*map.getUnitSpawnRect(2), IsEmpty());
    EXPECT_TRUE(map.getBuildableRect(1)->contains(13, 14));
    EXPECT_TRUE(map.getBuildableRect(1)->contains(12, 10));
    EXPECT_FALSE(map.getBuildableRect(1)->contains(14, 12));
    // A zone that the row does not name is null, as are the zones asked for side 0 and side 3.
    EXPECT_FALSE(map.getForbidEnemyRect(1));
    EXPECT_TRUE(map.getForbidEnemyRect(2)->contains(20, 12));
    EXPECT_FALSE(map.getBuildableRect(0));
    EXPECT_FALSE(map.getUnitSpawnRect(3));
    EXPECT_EQ(map.getMidRect().size(), 6u) << "what lies off the board belongs to no zone";
    EXPECT_FALSE(map.isPlayable());
}

TEST(Map, ChoosesItsBackground) {
    const struct {
        const char* row;
        const char* picture;
    } rows[] = {
        {R"({"isV2":1,"background_image":"a.jpg"})", "maps/a.jpg"},
        {R"({"isV2":1,"name":"viking"})", "maps/qm_bg_01_2160_1620.jpg"},
        {R"({"name":"viking","background_image":"a.jpg"})", "maps/qm_bg_frozen_2160_1620.jpg"},
        {R"({"name":"tutorial"})", "maps/qm_bg_grassland_2160_1620.jpg"},
        {R"({"name":"other"})", "maps/qm_bg_01_2160_1620.jpg"},
    };
    // With isV2 the row's own picture counts; without it the name decides, even where a picture is
    // given. Both ways fall back to qm_bg_01.
    for (const auto& row : rows) EXPECT_EQ(loaded(row.row).getBackgroundImage(), row.picture);
}

}  // namespace
}  // namespace quill

/*
 * Checks how the current map follows the match state, how the size of the board is derived from
 * it, and how its background is loaded, shown and released. The tests play match states that name
 * a map from a small table; the map model looks the name up and announces a change, and the
 * switcher brings the picture to the board. Loading takes time, so the picture tests advance the
 * client's clock between a new state and the check. One test reads the game's own tables instead,
 * to see that its maps have their shadows and music.
 */
#include <gmock/gmock.h>

#include <set>

#include "client/core/board/IMap.h"
#include "client/core/looks/LookTables.h"
#include "client/core/looks/MapMusicSelection.h"
#include "client/framework/assets/ImageLoader.h"
#include "platform/data/Encoding.h"
#include "platform/data/Xml.h"
#include "platform/display/Texture.h"
#include "rules/state/match/MapDimensionsStrategy.h"
#include "rules/state/match/MapsModel.h"
#include "tests/support/Match.h"

namespace quill {
class MapSwitcher;
}  // namespace quill

namespace quill {
namespace {

using testing::ElementsAre;

/// The maps "a" and "b", each with a background of its own, and "c" with that of "a".
constexpr const char* MAPS = R"({"Building": [{"name": "castle", "main_base": 1, "health": 25}],
    "Map": [{"name": "a", "isV2": 1, "background_image": "a.png", "side1_buildable": "12,10",
             "side2_buildable": "20,10", "side1_spawn": "12,10", "side2_spawn": "20,10"},
            {"name": "b", "isV2": 1, "background_image": "b.png", "side1_buildable": "12,10",
             "side2_buildable": "20,10", "side1_spawn": "12,10", "side2_spawn": "20,10"},
            {"name": "c", "isV2": 1, "background_image": "a.png", "side1_buildable": "12,10",
             "side2_buildable": "20,10", "side1_spawn": "12,10", "side2_spawn": "20,10"},
            {"name": "half", "side1_buildable": "12,10"}]})";

// The map is the one thing that the tests change in the standard state.
json::object on(const char* map) {
    json::object state = test::matchState();
    state["map"] = map;
    return state;
}

TEST(MapsModel, FollowsTheMatch) {
    test::MatchClient client(MAPS);
    auto& maps = client.get<MapsModel>();
    const auto& size = client.get<MapDimensionsStrategy>();
    int updates = 0;
    client.listen(GameMapEvent::UPDATED, [&] { ++updates; });

    client.play(on("a"));
    // A second state with the same map must raise no update: a change of map is announced, not the
    // arrival of a state.
    client.play(on("a"));
    EXPECT_EQ(updates, 1);
    EXPECT_EQ(maps.current()->name, "a");
    // Columns 12 to 20, both included, make a width of 9. The centre is 12 + 9 / 2 = 16.5 and 10 +
    // 5 / 2 = 12.5, and its tile drops the fractions.
    EXPECT_EQ(size.getGridDimensions(), (platform::Rectangle{12, 10, 9, 5}));
    EXPECT_EQ(size.getMapCenter(), (platform::Point{16.5, 12.5}));
    EXPECT_EQ(size.getCenterTile(), (Tile{16, 12}));

    // Going from a playable map to one that lacks its other side is a change too, so the update
    // comes although there is no map to give out.
    client.play(on("half"));
    EXPECT_EQ(updates, 2);
    EXPECT_FALSE(maps.current()) << "nobody can play on half a map";
    EXPECT_TRUE(size.getGridDimensions().isEmpty());
    EXPECT_EQ(size.getCenterTile(), Tile());

    client.match().clear();
    // Having no match is an error here, while a match on an unplayable map just gives an empty
    // result.
    EXPECT_THROW(maps.current(), std::runtime_error);
}

TEST(MapsModel, EachBoardOfTheGameHasItsShadowsAndItsMusic) {
    test::Client client;
    auto& shadows = client.get<MapSpritesRepository>();
    shadows.load(
        *platform::parseXml(test::readFile(test::contentFolder() / "tables/mapSprites.xml")));
    const json::object content = test::gameContent();
    std::set<std::string> shown;
    for (const json::value& row : content.at("Map").as_array()) {
        const std::string name(row.at("name").as_string());
        const MapSpriteData* const own = shadows.get(name);
        // This has to be an ASSERT, as the pointer is followed right after it.
        ASSERT_TRUE(own) << name;
        // The set keeps equal shadows once, so maps on the same ground add nothing to the count
        // below.
        shown.insert(own->shadow);
        EXPECT_TRUE(MapMusicSelection::getMusic(name)) << name;
    }
    EXPECT_EQ(shown.size(), 4u) << "each ground has a colour of its own";
}

class MapSwitcherTest : public testing::Test {
protected:
    // Records the pictures handed to the board. The pointers don't keep a picture alive, so a test
    // may count them but not follow them.
    struct Ground : IMap {
        std::vector<const platform::Texture*> shown;
        void loadMap(std::shared_ptr<platform::Texture> picture, bool) override {
            shown.push_back(picture.get());
        }
    };

    MapSwitcherTest() {
        // The board is mapped before the switcher starts, so that a request for an IMap finds the
        // recording one.
        client.injector.mapInstance<IMap>(ground);
        client.start<MapsModel>();
        client.start<MapSwitcher>();
    }
    void add(const std::string& picture) {
        (void)client.packaged.write("img/maps/" + picture, *platform::fromBase64(DOT));
    }
    bool isLoaded(const char* path) { return client.get<ImageLoader>().has(path); }

    // The decoded result is followed without a check, so this must stay valid Base64.
    static constexpr const char* DOT =
        "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR4nGP4z8DwHwAFAAH/iZk9HQAAAABJRU5E"
        "rkJggg==";
    // Declared before the client, and so destroyed after it, because the client's injector refers
    // to it.
    Ground ground;
    test::MatchClient client{MAPS};
};

TEST_F(MapSwitcherTest, ShowsEachBackgroundOnceAndForgetsTheOneBefore) {
    add("a.png");
    add("b.png");
    // Map c has the background of a, so three matches show two pictures. Once b.png is up, a.png
    // is no longer held by the loader.
    for (const char* map : {"a", "c", "b"}) {
        client.play(on(map));
        client.advance(0.05);
    }
    EXPECT_EQ(ground.shown.size(), 2u);
    EXPECT_FALSE(isLoaded("maps/a.png"));
    EXPECT_TRUE(isLoaded("maps/b.png"));
}

TEST_F(MapSwitcherTest, TriesAgainUntilThePictureIsThere) {
    client.play(on("a"));
    client.advance(1);
    EXPECT_TRUE(ground.shown.empty());
    add("a.png");
    // No new state is played: the switcher has to find the file by itself within 0.2 seconds of
    // its being written.
    client.advance(0.2);
    EXPECT_EQ(ground.shown.size(), 1u);
}

TEST_F(MapSwitcherTest, ShowsTheBackgroundAlsoWhenTheMatchBeforeEndedTooSoonForIt) {
    add("a.png");
    client.play(on("a"));
    // The match ends before any time has passed, so its picture was not shown yet. That must not
    // make the next match on the same map believe it was.
    client.match().clear();
    client.advance(0.05);
    client.play(on("a"));
    client.advance(0.05);
    EXPECT_EQ(ground.shown.size(), 1u);
}

TEST_F(MapSwitcherTest, DropsAPictureForWhichTheNextMatchDoesntAsk) {
    add("a.png");
    add("b.png");
    client.play(on("a"));
    client.advance(0.05);
    client.play(on("b"));
    // Map c replaces b before the clock moves, and it wants a.png, which is on show already. So
    // b.png is never shown and a.png must stay loaded.
    client.play(on("c"));
    client.advance(0.05);
    EXPECT_EQ(ground.shown.size(), 1u);
    EXPECT_TRUE(isLoaded("maps/a.png"));
}

}  // namespace
}  // namespace quill

#include <gmock/gmock.h>

#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/core/loading/AssetList.h"
#include "client/core/loading/CardAssetsStrategy.h"
#include "client/core/loading/GamePreloader.h"
#include "client/core/match/StartingPicksEvent.h"
#include "client/framework/assets/BoneAssetLoader.h"
#include "client/framework/assets/SoundLoader.h"
#include "client/framework/assets/TextureAtlasLoader.h"
#include "rules/state/cards/SpellModel.h"
#include "rules/state/match/TurnEvent.h"
#include "tests/support/Board.h"

namespace quill {
namespace {

TEST(MatchAssets, ExistForEveryCard) {
    test::Board board;
    auto& cards = board.get<SpellModel>();
    cards.verifySpells("1");
    AssetList all;
    for (const auto& [name, card] : *cards.fastUncheckedGetIndex("1"))
        all.add(board.get<CardAssetsStrategy>().getForUser(name, "ben"));
    EXPECT_TRUE(all.skeletons.contains("unit-archer-red"));
    EXPECT_TRUE(all.sounds.contains("attack_archer"));

    std::vector<std::string> missing;
    const auto check = [&](const AssetList::Names& names, const char* folder, const char* ending) {
        for (const std::string& name : names)
            if (!name.empty() && !board.packaged.exists(folder + name + ending))
                missing.push_back(name + ending);
    };
    check(all.sheets, "", ".xml");
    check(all.skeletons, "", ".png");
    check(all.sounds, "sound/", ".mp3");
    EXPECT_THAT(missing, testing::ElementsAre());
}

TEST(MatchAssets, AreThereWithinASecondAndGoWithTheirPiece) {
    test::Board board;
    const Piece cannoneer = board.unit("cannoneer", "ann", 13, 12);
    board.unit("griffon", "ben", 17, 12);
    bool isLoaded = false;
    board.get<GamePreloader>().execute([&] { isLoaded = true; });
    board.advance(1);
    EXPECT_TRUE(isLoaded);

    const auto& skeletons = board.get<BoneAssetLoader>();
    const auto& sounds = board.get<SoundLoader>();
    const auto submit = [&] { board.get<FastEventBus>().send(TurnEvent::SUBMIT_CONFIRMED); };
    submit();
    EXPECT_TRUE(skeletons.has("unit-cannoneer-blue") && sounds.has("attack_cannoneer"));
    EXPECT_TRUE(board.get<TextureAtlasLoader>().has("spells-fire-3x3"));
    board.match().deleteObject(cannoneer);
    submit();
    EXPECT_FALSE(skeletons.has("unit-cannoneer-blue") || sounds.has("attack_cannoneer"));
    EXPECT_TRUE(skeletons.has("unit-griffon-red") && sounds.has("attack_griffon"));
    EXPECT_TRUE(sounds.has("unit_place") && board.get<TextureAtlasLoader>().has("ui-hud"));
}

TEST(MatchAssets, OfExchangedStartingCardsAreThereBeforeTheyArePlayed) {
    test::Board board;
    board.match().addSpell("ben", "cannoneer", {}, false);
    board.get<FastEventBus>().send(StartingPicksEvent::OPPONENT_RECEIVED);
    board.advance(1);
    EXPECT_TRUE(board.get<SoundLoader>().has("summon_cannoneer"));
    EXPECT_TRUE(board.get<BoneAssetLoader>().has("unit-cannoneer-red"));
}

TEST(MatchAssets, OfManyMatchesTakeTheRoomOfOne) {
    test::Board board;
    const auto play = [&](std::initializer_list<const char*> units) {
        board.loadMatch();
        std::int32_t x = 12;
        for (const char* unit : units) board.unit(unit, "ann", x++, 12);
        board.get<GamePreloader>().execute([] {});
        board.advance(2);
        board.get<FastEventBus>().send(TurnEvent::SUBMIT_CONFIRMED);
        board.advance(1);
        return board.display.statistics().textureBytes;
    };
    const auto playBoth = [&] {
        play({"cannoneer", "griffon", "lancer", "hedgehog"});
        return play({"snail_corsair", "fog_gull"});
    };
    const auto once = playBoth();
    playBoth();
    EXPECT_EQ(playBoth(), once);
}

TEST(MatchAssets, ComeBackWhenTheGpuHasLostThem) {
    test::Board board;
    board.unit("archer", "ann", 13, 12);
    board.building("brewery", "ben", 19, 11);
    board.get<FastEventBus>().send(StateEvent::SWITCH_STATE, {States::GAME});
    const auto picture = [&] {
        board.advance(15);  // until all figures rest
        board.display.render();
        return board.display.screenshot().pixels;
    };
    const std::string before = picture();
    board.display.loseContext();
    board.display.render();
    EXPECT_NE(board.display.screenshot().pixels, before);
    EXPECT_TRUE(picture() == before);
}

}  // namespace
}  // namespace quill

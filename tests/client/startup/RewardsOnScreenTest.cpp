#include <gtest/gtest.h>

#include <fstream>

#include "client/controller/Layers.h"
#include "client/controller/WindowController.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/currencies/UserCurrencyModel.h"
#include "client/core/packs/UserPacksModel.h"
#include "client/framework/sockets/SocketService.h"
#include "tests/support/Player.h"
#include "wire/messages/Match.h"

namespace quill {
namespace {

TEST(RewardsOnScreen, FollowEachOtherUntilAllWereSeen) {
    test::Player player;
    std::ofstream(player.folder.path / "codes.json") << R"([{"code": "HARE", "reward": [
        "cardPoints,500", "shards,100", "silverAward,20", "cards,hedgehog", "pack,booster_pack",
        "castleEarned,candle", "factionUnlocked,pirates"]}])";
    const json::object request = {{"code", "HARE"}, {"steamId", nullptr}};
    player.get<SocketService>().send(ServerName::META_GAME_SERVER, "redeemPromoCode",
                                     std::make_shared<json::object>(request));
    std::string seen;
    const auto look = [&] {
        player.advance(2);
        for (int i = 0; i < 10 && !player.get<WindowView>().getAll().empty(); ++i) {
            for (const std::string& window : player.get<WindowView>().getAll())
                seen += window + " ";
            // The key that leads back does what a tap does.
            if (i % 2 == 0) {
                player.tap({20, 620});
            } else {
                player.stage.pressKey({.code = platform::KeyCode::ESCAPE});
            }
            player.advance(1);
        }
        return std::exchange(seen, {});
    };
    // The first one comes at once, the others in the order of their kinds.
    EXPECT_EQ(look(),
              "EarnCurrencyPopupView NewCardsQuickView FactionUnlockedPopupView NewPackQuickView "
              "EarnCastlePopup HCPurchaseCompleteView EarnShardsPopupView ");
    EXPECT_EQ(player.get<UserCurrencyModel>().amount(), 700);
    EXPECT_EQ(player.get<UserPacksModel>().count(), 1);
    EXPECT_GE(player.get<UserCardsModel>().getQuantity("hedgehog"), 1);
    player.server.start();
    player.advance(10);
    EXPECT_EQ(look(), "") << "the server has heard that they were seen";
}

TEST(RewardsOnScreen, SayWhyAMatchHasBroughtNoExperience) {
    test::Player player;
    const struct {
        const char* name;
        wire::EndOfGamePay pay;
        const char* words;
    } rows[] = {
        {"it didn't count", {}, "That was too short to learn anything from it."},
        {"the day's limit", {.amount = 8}, "That is enough experience for one day."},
        {"both limits", {.capped = true}, "That is enough experience for one day."},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        player.get<SocketService>().deliver(ServerName::META_GAME_SERVER, wire::EndOfGamePay::ROUTE,
                                            std::make_shared<json::object>(wire::write(row.pay)));
        player.get<WindowController>().showWindow(
            "EndOfGamePopup", DataMap::with("result", wire::MatchRedeemed{.expData = {{}}}));
        player.advance(2);
        EXPECT_TRUE(test::shows(player.get<WindowView>(), row.words));
        player.get<WindowController>().hideAll();
        player.advance(1);
    }
}

}  // namespace
}  // namespace quill

#include "client/controller/WindowController.h"
#include "client/core/currencies/ShowNotEnoughCP.h"
#include "client/core/currencies/UserStoreTrackingModel.h"
#include "client/core/packs/OpenPack.h"
#include "client/core/packs/UserPacksModel.h"
#include "client/core/store/DailyDealBuyer.h"
#include "client/core/store/RedeemPromoCode.h"
#include "client/core/store/StoreDataLoader.h"
#include "client/core/store/StoreItemBuyer.h"
#include "client/core/store/StoreListGenerator.h"
#include "client/core/store/TimedOffers.h"
#include "economy/StoreItem.h"
#include "labs/life/Habits.h"
#include "labs/life/Villager.h"

namespace lab {

using namespace quill;

namespace {

constexpr std::size_t MOST_AT_ONCE = 3;
constexpr int PATIENCE = 30;  // seconds; on a bad line the shop may never open

/// Agrees to whatever the shop asks.
void agree(Villager& player, const DailyDealsModel::Deal& deal) {
    auto& windows = player.get<WindowController>();
    player.confirm(Windows::CONFIRM_DIALOG);
    if (windows.isShown("CPPromptView")) {
        const auto data = windows.showWindow("CPPromptView")->externalData();
        data->get<Shortage>("shortage").onAcceptPurchase(0);
    }
    const auto quantity = std::int32_t(1 + player.dice.below(MOST_AT_ONCE));
    if (windows.isShown(StoreWindows::DECK)) player.get<StoreItemBuyer>().buyWithQuantity(1);
    if (windows.isShown(StoreWindows::QUANTITY)) {
        deal ? player.get<DailyDealBuyer>().buyWithQuantity(deal, quantity)
             : player.get<StoreItemBuyer>().buyWithQuantity(quantity);
    }
    for (const char* window : {"CPPromptView", StoreWindows::DECK, StoreWindows::QUANTITY}) {
        if (windows.isShown(window)) windows.hideWindow(window);
    }
}

Chain<> visitShop(Villager& player) {
    platform::Lifetime visit;
    bool isOpen = false;
    player.get<FastEventBus>().listen(StoreSystemEvent::CMS_READY, visit, [&] { isOpen = true; });
    player.get<StoreDataLoader>().load();
    for (int i = 0; i < PATIENCE && !isOpen; ++i) co_await Pause{1};
    if (!isOpen) co_return;
    const auto offers = player.get<StoreListGenerator>().getList(player.version());
    if (offers.empty()) co_return;
    player.get<ReportStoreSawItem>().execute(*player.any(offers));
    const StoreItem& item = *player.any(offers);
    const auto deal = item.type == StoreType::DAILY_DEAL
                          ? player.get<DailyDealsModel>().getPrimaryDeal()
                          : nullptr;
    if (deal) {
        player.get<DailyDealBuyer>().buy(deal, player.version());
    } else {
        player.get<StoreItemBuyer>().attemptPurchase(item.name, player.version());
    }
    agree(player, deal);
}

bool buy(Villager& player) {
    player.run(visitShop(player));
    return true;
}

Chain<> open(Villager& player, UserPack pack, bool isFree) {
    std::optional<wire::PackOpened> contents;
    co_await answered([&](Done done) {
        player.get<OpenPack>().open(pack, isFree, false, player.life,
                                    [&, done](const auto& opened) {
                                        contents = opened;
                                        done();
                                    });
    });
    if (!contents) co_return;
    player.get<OpenPack>().collect(*contents);
    player.get<UserPacksModel>().saveOpened(pack);
}

bool openPack(Villager& player) {
    const auto groups = player.get<UserPacksModel>().getAsList();
    if (groups.empty()) return false;
    player.run(open(player, *player.any(groups)->getTopPack(), false));
    return true;
}

bool openFreePack(Villager& player) {
    if (player.get<UserStoreTrackingModel>().freePackTimeRemaining() > 0) return false;
    player.run(open(player, *player.get<UserPacksModel>().getTimedFreePack()->getTopPack(), true));
    return true;
}

bool handInCode(Villager& player) {
    const json::array codes = Village::codes();
    const json::value& code = platform::member(player.any(codes), "code");
    player.get<RedeemPromoCode>().execute(toPlainText(code), [](bool) {});
    return true;
}

}  // namespace

std::span<const Habit> shoppingHabits() {
    static constexpr Habit HABITS[] = {
        {"buys", buy},
        {"opens a pack", openPack},
        {"opens a pack", openPack},
        {"opens the free letter", openFreePack},
        {"hands in a code", handInCode},
    };
    return HABITS;
}

}  // namespace lab

/*
 * Sends a purchase to the server and deals with the answer. place() starts ask(), which runs alone
 * and ends in track() for a success or in refuse() for any other status. An outdated shop leads
 * through ShowStoreOutOfDate back to the start screen.
 */
#include "client/core/store/StoreOrders.h"

#include <algorithm>

#include "client/controller/DialogPopupController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/View.h"
#include "client/controller/WindowEvent.h"
#include "client/core/analytics/AnalyticsController.h"
#include "client/core/content/CMSSwitcher.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "economy/StoreItem.h"

namespace quill {

INJECTABLE(ShowStoreOutOfDate)
INJECTABLE(StoreOrders)

void ShowStoreOutOfDate::execute() {
    content_->clearLatestVersionCache();
    const auto alert = dialogs_->basic(localeText("store.outOfDate"));
    // The switch waits until the alert is closed, so the player can read it first.
    alert->events().listen(WindowResult::CLOSED, life_,
                           [this] { send(StateEvent::SWITCH_STATE, {States::START_SCREEN}); });
}

void StoreOrders::place(const StoreItem& item, wire::BuyStoreItem order) {
    // The address of the item is kept until the answer arrives, as track() reads its type and name
    // then.
    if (runAlone(ask(&item, std::move(order)))) sound_->playSound(SoundKey::BUY_ITEM);
}

Chain<> StoreOrders::ask(const StoreItem* item, wire::BuyStoreItem order) {
    const auto result = co_await meta_->ask(std::move(order));
    // No answer is not a refusal, so it ends quietly here.
    if (!result) co_return;
    result->status == "success" ? track(*item, *result) : refuse(result->status);
}

void StoreOrders::refuse(std::string_view status) {
    static constexpr DialogPopupController::Refusal REFUSALS[] = {
        {"haveTooMany", "dialog.alreadyPurchased.body", "dialog.alreadyPurchased.title"},
        {"invalidDate", "dialog.invalidDate.body"},
        {"waitNextDay", "dialog.waitNextDay.body", "dialog.waitNextDay.title"},
    };
    if (status == "storeOutOfDate") return outOfDate_->execute();
    dialogs_->refusal(REFUSALS, status);
}

void StoreOrders::track(const StoreItem& item, const wire::ItemBought& result) {
    const bool isPlain = item.type == StoreType::DECK || item.type == StoreType::POINTS;
    const std::string kind = isPlain ? item.type : "booster";
    // Timed deals share one name in the reports, whichever deal was on.
    const std::string name = item.isTimedDeal ? std::string(StoreType::TIMED_DEAL) : item.name;
    const auto report = [&](std::int64_t silver, bool isExchange) {
        analytics_->trackBPSpend(kind, name, {}, {}, std::int32_t(silver), isExchange);
    };
    if (result.useSilverExchange == true) return report(result.totalHcSpent.value_or(0), true);
    const std::int64_t each = result.hcSpend.value_or(0);
    // The bound is at least 1, so a spend without a quantity is still reported once; the test of
    // each keeps purchases without silver out altogether.
    for (int i = 0; each != 0 && i < std::max<std::int64_t>(1, result.quantity.value_or(1)); ++i) {
        report(each, false);
    }
}

}  // namespace quill

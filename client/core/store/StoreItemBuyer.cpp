/*
 * Leads a player from a tap on a shop item to an order at the server. clickItem() sorts out daily
 * deals and event popups, attemptPurchase() checks the item and remembers it in purchase_, and
 * then a window asks for a quantity, a deck or a confirmation. Their answers come back to canPay()
 * and order(), which work on purchase_ and not on a name, so it must be set before any of them
 * runs. StoreOrders sends the order and turns the answer into analytics or a refusal.
 */
#include "client/core/store/StoreItemBuyer.h"

#include <algorithm>
#include <string_view>

#include "base/Util.h"
#include "client/controller/DialogPopupController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/View.h"
#include "client/controller/WindowController.h"
#include "client/controller/WindowEvent.h"
#include "client/core/analytics/AnalyticsController.h"
#include "client/core/content/CMSSwitcher.h"
#include "client/core/currencies/ShowNotEnoughCP.h"
#include "client/core/currencies/UserStoreTrackingModel.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "client/core/store/DailyDealBuyer.h"
#include "client/core/store/StoreModel.h"
#include "client/core/store/StoreSystemEvent.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "economy/StoreItem.h"
#include "wire/messages/Store.h"

namespace quill {

/// The server's shop is newer than this client's: the player is told and comes in again.
class ShowStoreOutOfDate : public BusDispatcher {
public:
    void execute();

private:
    Inject<CMSSwitcher> content_;
    Inject<DialogPopupController> dialogs_;
};

/// Has the server sell something, once for each tap. What was bought comes as a reward, and
/// balances are told by the server.
class StoreOrders : public BusDispatcher {
public:
    void place(const StoreItem& item, wire::BuyStoreItem order);
    /// Tells the player why nothing is sold.
    void refuse(std::string_view status);

private:
    Chain<> ask(const StoreItem* item, wire::BuyStoreItem order);
    void track(const StoreItem& item, const wire::ItemBought& result);

    Inject<AnalyticsController> analytics_;
    Inject<DialogPopupController> dialogs_;
    Inject<ShowStoreOutOfDate> outOfDate_;
    Inject<SocketMetaGameRequestManager> meta_;
    Inject<SoundSystem> sound_;
};

INJECTABLE(ShowStoreOutOfDate)
INJECTABLE(StoreOrders)

void ShowStoreOutOfDate::execute() {
    // The cached version goes first, so that coming in again doesn't settle on the same outdated
    // content.
    content_->clearLatestVersionCache();
    const auto alert = dialogs_->basic(localeText("store.outOfDate"));
    alert->events().listen(WindowResult::CLOSED, life_,
                           [this] { send(StateEvent::SWITCH_STATE, {States::START_SCREEN}); });
}

void StoreOrders::place(const StoreItem& item, wire::BuyStoreItem order) {
    // runAlone() says whether the order was started; a tap while another order is under way makes
    // no sound. The item is handed on by address, so its content row has to outlive the wait for
    // the answer.
    if (runAlone(ask(&item, std::move(order)))) sound_->playSound(SoundKey::BUY_ITEM);
}

Chain<> StoreOrders::ask(const StoreItem* item, wire::BuyStoreItem order) {
    const auto result = co_await meta_->ask(std::move(order));
    // Without an answer it isn't known whether anything was sold, so nothing is tracked and no
    // refusal is shown.
    if (!result) co_return;
    result->status == "success" ? track(*item, *result) : refuse(result->status);
}

void StoreOrders::refuse(std::string_view status) {
    static constexpr DialogPopupController::Refusal REFUSALS[] = {
        {"haveTooMany", "dialog.alreadyPurchased.body", "dialog.alreadyPurchased.title"},
        {"invalidDate", "dialog.invalidDate.body"},
        {"waitNextDay", "dialog.waitNextDay.body", "dialog.waitNextDay.title"},
    };
    // This status needs more than a dialog, so it is taken out before the table is consulted.
    // attemptPurchase() uses it too, for items that the client itself can't find.
    if (status == "storeOutOfDate") return outOfDate_->execute();
    dialogs_->refusal(REFUSALS, status);
}

void StoreOrders::track(const StoreItem& item, const wire::ItemBought& result) {
    // Decks and points are reported under their own type, everything else as a booster.
    const bool isPlain = item.type == StoreType::DECK || item.type == StoreType::POINTS;
    const std::string kind = isPlain ? item.type : "booster";
    const std::string name = item.isTimedDeal ? std::string(StoreType::TIMED_DEAL) : item.name;
    const auto report = [&](std::int64_t silver, bool isExchange) {
        analytics_->trackBPSpend(kind, name, {}, {}, std::int32_t(silver), isExchange);
    };
    // An exchange is reported once with its total. Otherwise there is one report for each piece:
    // hcSpend 50 with quantity 3 gives three reports of 50. A missing or zero quantity counts as
    // one, and a spend of 0 reports nothing.
    if (result.useSilverExchange == true) return report(result.totalHcSpent.value_or(0), true);
    const std::int64_t each = result.hcSpend.value_or(0);
    for (int i = 0; each != 0 && i < std::max<std::int64_t>(1, result.quantity.value_or(1)); ++i) {
        report(each, false);
    }
}

INJECTABLE(StoreItemBuyer)

namespace {

/// The windows that ask the player about what is being bought.
constexpr const char* QUESTIONS[] = {Windows::CONFIRM_DIALOG, StoreWindows::QUANTITY,
                                     StoreWindows::DECK, Windows::CP_PROMPT};

}  // namespace

void StoreItemBuyer::clickItem(const std::string& name, const std::string& version) {
    if (name == StoreType::DAILY_DEAL) return dailyDeal_->buy(version);
    const StoreItem* item = find(name, version);
    // An item that isn't found goes on as well, since attemptPurchase() is where the player is
    // told that the shop is out of date.
    if (!item || !item->linkToEventPopup) return attemptPurchase(name, version);
    sound_->playSound(SoundKey::UI_BUTTON);
    windows_->showWindow(StoreWindows::SPECIAL_EVENT);
}

/// The deal of the moment stands for itself, with its own name and price.
const StoreItem* StoreItemBuyer::find(const std::string& name, const std::string& version) const {
    return items_->get(name == StoreType::TIMED_DEAL ? tracking_->getCurrentTimedDeal() : name,
                       version);
}

void StoreItemBuyer::attemptPurchase(const std::string& name, const std::string& version) {
    // A second finger was quicker than the window that asks about the first item.
    if (std::ranges::any_of(QUESTIONS, [&](const char* name) { return windows_->isShown(name); })) {
        // Going on would replace purchase_ while an open window still asks about the earlier item,
        // and its answer would then order the wrong one.
        return;
    }
    const StoreItem* item = find(name, version);
    if (!item) {
        sound_->playSound(SoundKey::DEAD_BUTTON);
        return orders_->refuse("storeOutOfDate");
    }
    if (tracking_->isOnePerDayRestriction(*item)) return orders_->refuse("waitNextDay");
    // From here on the windows, canPay() and order() rely on this. It is set only after the
    // refusals above, so a refused tap leaves the earlier purchase as it was.
    purchase_ = {item, version};
    // One may always look into a deck; its window says what it costs.
    if (item->type == StoreType::DECK) return open(StoreWindows::DECK);
    // Who lacks points hears of it when they have said how many they want.
    const bool isPaidAtOnce = !item->allowQuantity || item->hard_price != 0;
    // Items sold by quantity for silver are checked here for a single piece; buyWithQuantity()
    // checks again for the number chosen. Only those sold by quantity for points skip this step.
    if (isPaidAtOnce && !canPay()) return sound_->playSound(SoundKey::DEAD_BUTTON);
    if (item->allowQuantity) return open(StoreWindows::QUANTITY);
    sound_->playSound(SoundKey::UI_BUTTON);
    askToConfirm();
}

void StoreItemBuyer::open(const char* window) {
    sound_->playSound(SoundKey::UI_BUTTON);
    // The name comes from the item found, so a timed deal is passed on under its own name and not
    // the general one that was tapped.
    windows_->showWindow(window, DataMap::with("itemName", purchase_.item->name));
}

void StoreItemBuyer::askToConfirm() {
    const StoreItem& item = *purchase_.item;
    const char* currency = item.hard_price != 0 ? "common.bitPoints" : "common.cardPoints";
    // The cast cuts off fractions for display: 99.9 is shown as 99. canPay() reckons with the
    // uncut price.
    const std::string price = NumberUtil::commas(static_cast<long long>(prices_->getPrice(item)));
    const auto question = dialogs_->confirm(
        localeText("store.dialog.confirm.body",
                   {prices_->titleOf(item, purchase_.version), price, localeText(currency)}),
        localeText("store.dialog.confirm.cancel"), localeText("store.dialog.confirm.confirm"));
    question->events().listen(WindowResult::CONFIRMED, life_, [this] {
        // The player could pay when the question was opened, but the balance may have changed
        // since, so it is checked once more before ordering.
        if (canPay()) order();
    });
}

bool StoreItemBuyer::canPay(std::optional<std::int32_t> quantity) {
    const StoreItem& item = *purchase_.item;
    const std::int32_t count = quantity.value_or(1);
    const Currency currency = item.hard_price != 0 ? Currency::SILVER : Currency::CARD_POINTS;
    // The whole amount counts: a price of 150 and a count of 3 need 450. When points are short,
    // the callback can order the same purchase by silver exchange. It keeps the optional quantity
    // rather than the count, so an order without a quantity stays without one.
    return shortage_->canPay(prices_->getPrice(item) * count, currency,
                             {StoreItemPriceStrategy::KIND, item.name, count, purchase_.version,
                              [=, this](std::int32_t) { order(quantity, true); }});
}

void StoreItemBuyer::buyWithQuantity(std::int32_t quantity, bool useSilverExchange) {
    // With the exchange already chosen, a lack of points is no obstacle, so the check is left out.
    if (!useSilverExchange && !canPay(quantity)) return sound_->playSound(SoundKey::DEAD_BUTTON);
    order(quantity, useSilverExchange);
}

void StoreItemBuyer::order(std::optional<std::int32_t> quantity, bool useSilverExchange) {
    const auto& [item, version] = purchase_;
    orders_->place(*item, {item->name, useSilverExchange, version, quantity});
}

}  // namespace quill

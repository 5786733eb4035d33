#include "client/core/store/StoreItemBuyer.h"

#include <algorithm>

#include "base/Util.h"
#include "client/controller/DialogPopupController.h"
#include "client/controller/WindowController.h"
#include "client/controller/WindowEvent.h"
#include "client/core/analytics/AnalyticsController.h"
#include "client/core/content/LocalizedCMSText.h"
#include "client/core/currencies/ShowNotEnoughCP.h"
#include "client/core/currencies/UserCurrencyModel.h"
#include "client/core/draft/DraftLoader.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "client/core/store/DailyDealBuyer.h"
#include "client/core/store/ShowStoreOutOfDate.h"
#include "client/core/store/StoreModel.h"
#include "client/core/store/StoreSystemEvent.h"
#include "client/core/store/UserStoreTrackingModel.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"

namespace quill {

INJECTABLE(StoreItemBuyer)

namespace {

constexpr const char* KIND = "store";  // of things that cost points

/// The windows that ask the player about what is being bought.
constexpr const char* QUESTIONS[] = {Windows::CONFIRM_DIALOG, StoreWindows::QUANTITY,
                                     StoreWindows::DECK, Windows::CP_PROMPT};

/// Why the server sells nothing, and the texts that say so.
constexpr struct {
    std::string_view status;
    const char* title;
    const char* body;
} REFUSALS[] = {
    {"haveTooMany", "dialog.alreadyPurchased.title", "dialog.alreadyPurchased.body"},
    {"invalidDate", nullptr, "dialog.invalidDate.body"},
    {"waitNextDay", "dialog.waitNextDay.title", "dialog.waitNextDay.body"},
};

}  // namespace

void StoreItemBuyer::postConstruct() {
    allPrices_->add(
        KIND,
        [this](const std::string& name, const std::string& version) {
            const StoreItem* item = items_->get(name, version);
            return item ? prices_->getSoftPrice(*item) : 0;
        },
        [this](const std::string& name, const std::string& version) {
            const StoreItem* item = items_->get(name, version);
            return item ? titleOf(*item, version) : std::string();
        });
}

// ---- What the player wants ----

void StoreItemBuyer::clickItem(const std::string& name, const std::string& version) {
    if (name == StoreType::DAILY_DEAL) return dailyDeal_->buy(version);
    const StoreItem* item = find(name, version);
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
        return;
    }
    const StoreItem* item = find(name, version);
    if (!item) return onUnknown();
    if (tracking_->isOnePerDayRestriction(*item)) return onRefused("waitNextDay");
    purchase_ = {item, version};
    // One may always look into a deck; its window says what it costs.
    if (item->type == StoreType::DECK) return open(StoreWindows::DECK);
    // Who lacks points hears of it when they have said how many they want.
    const bool isPaidAtOnce = !item->allowQuantity || item->hard_price != 0;
    if (isPaidAtOnce && !canPay({})) return sound_->playSound(SoundKey::DEAD_BUTTON);
    if (item->allowQuantity) return open(StoreWindows::QUANTITY);
    sound_->playSound(SoundKey::UI_BUTTON);
    askToConfirm();
}

void StoreItemBuyer::onUnknown() {
    sound_->playSound(SoundKey::DEAD_BUTTON);
    outOfDate_->execute();
}

void StoreItemBuyer::open(const char* window) {
    sound_->playSound(SoundKey::UI_BUTTON);
    const auto data = std::make_shared<DataMap>();
    data->set("itemName", purchase_.item->name);
    windows_->showWindow(window, data);
}

void StoreItemBuyer::askToConfirm() {
    const StoreItem& item = *purchase_.item;
    const char* currency = item.hard_price != 0 ? "common.bitPoints" : "common.cardPoints";
    const std::string price = NumberUtil::commas(static_cast<long long>(prices_->getPrice(item)));
    const auto question = dialogs_->confirm(
        localeText("store.dialog.confirm.body",
                   {titleOf(item, purchase_.version), price, localeText(currency)}),
        localeText("store.dialog.confirm.cancel"), localeText("store.dialog.confirm.confirm"));
    question->events().listen(WindowResult::CONFIRMED, life_, [this] {
        if (canPay({})) order({});
    });
}

std::string StoreItemBuyer::titleOf(const StoreItem& item, const std::string& version) const {
    const std::string title =
        texts_->getAndParse("store.title." + item.name, version, {std::to_string(item.count)});
    const std::string second = texts_->getAndParse("store.title2." + item.name, version);
    if (!title.empty() && !second.empty()) return title + " - " + second;
    if (title.empty() && second.empty() && item.type == StoreType::CASTLE) {
        return texts_->getAndParse("_castle." + item.value, version);
    }
    return title + second;
}

// ---- Paying ----

bool StoreItemBuyer::canPay(const Order& wanted) {
    const StoreItem& item = *purchase_.item;
    const std::int32_t quantity = wanted.quantity.value_or(1);
    const double price = prices_->getPrice(item) * quantity;
    const bool isSilver = item.hard_price != 0;
    if (price <= (isSilver ? silver_->amount() : points_->amount())) return true;
    if (isSilver) {
        send(HCBuyEvent::NEED_BIT_POINTS, static_cast<std::int32_t>(price));
    } else {
        shortage_->execute(KIND, item.name, quantity, purchase_.version, [=, this](std::int32_t) {
            order({.quantity = wanted.quantity, .useSilverExchange = true});
        });
    }
    return false;
}

void StoreItemBuyer::buyWithQuantity(std::int32_t quantity, bool useSilverExchange) {
    const Order wanted{quantity, useSilverExchange};
    if (!useSilverExchange && !canPay(wanted)) return sound_->playSound(SoundKey::DEAD_BUTTON);
    order(wanted);
}

void StoreItemBuyer::order(const Order& order) {
    if (!beginLoadingForThis()) return;  // one tap pays once
    sound_->playSound(SoundKey::BUY_ITEM);
    run(ask(purchase_, order), [this] { endLoadingForThis(); });
}

Chain<> StoreItemBuyer::ask(StorePurchaseContext purchase, Order order) {
    const auto result = co_await meta_->ask(wire::BuyStoreItem{
        purchase.item->name, order.useSilverExchange, purchase.version, order.quantity});
    if (!result) co_return;
    if (result->status != "success") co_return onRefused(result->status);
    // With one entry more.
    if (purchase.item->type == StoreType::TOURNAMENT) tournaments_->reset();
    track(*purchase.item, *result);
}

void StoreItemBuyer::onRefused(const std::string& status) {
    if (status == "storeOutOfDate") return outOfDate_->execute();
    for (const auto& refusal : REFUSALS) {
        if (refusal.status != status) continue;
        dialogs_->basicWithTitle(refusal.title ? localeText(refusal.title) : std::string(),
                                 localeText(refusal.body));
        return;
    }
    dialogs_->connectionError();
}

void StoreItemBuyer::track(const StoreItem& item, const wire::ItemBought& result) {
    const bool isPlain = item.type == StoreType::DECK || item.type == StoreType::POINTS;
    const std::string kind = isPlain ? item.type : "booster";
    const std::string name = item.isTimedDeal ? std::string(StoreType::TIMED_DEAL) : item.name;
    const auto report = [&](std::int32_t silver, bool isExchange) {
        analytics_->trackBPSpend(kind, name, {}, {}, silver, isExchange);
    };
    if (result.useSilverExchange == true) {
        return report(std::int32_t(result.totalHcSpent.value_or(0)), true);
    }
    const auto each = std::int32_t(result.hcSpend.value_or(0));
    for (int i = 0; each != 0 && i < std::max<std::int64_t>(1, result.quantity.value_or(1)); ++i) {
        report(each, false);
    }
}

}  // namespace quill

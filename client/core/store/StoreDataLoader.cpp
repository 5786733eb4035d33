#include "client/core/store/StoreDataLoader.h"

#include <utility>

#include "base/ServerLoaded.h"
#include "client/core/content/CMSSwitcher.h"
#include "client/core/currencies/RequestUserCurrency.h"
#include "client/core/currencies/UserCurrencyModel.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "client/core/store/DailyDealsModel.h"
#include "client/core/store/UserStoreTrackingModel.h"
#include "client/framework/sockets/SocketService.h"
#include "platform/tween/NextFrame.h"

namespace quill {

INJECTABLE(StoreDataLoader)

namespace {

constexpr const char* CONTENT = "loadCMS";
constexpr const char* DEALS = "loadDailyDeals";
constexpr const char* TRACKING = "loadUserStoreTrack";
constexpr const char* BALANCES = "loadUserCurrency";

}  // namespace

void StoreDataLoader::postConstruct() {
    // Whoever sets the balances has heard the message before.
    sockets_->addListener(life_, this, &StoreDataLoader::onBalances);
    // The server tells new deals also without being asked.
    sockets_->addListener(life_, this, &StoreDataLoader::onDeals);
}

void StoreDataLoader::load() {
    pending_.reset();
    pending_.callback = [this] { send(StoreSystemEvent::CMS_READY); };
    for (const char* item : {CONTENT, DEALS, TRACKING, BALANCES}) pending_.add(item);
    content_->loadLatestOrFail(life_.guard([this](const std::string&) {
        restart(platform::NEXT_FRAME, &StoreDataLoader::onContent);
    }));
    loadTracking();
    loadBalances();
    deals_->isLoaded() ? void(pending_.completeItem(DEALS)) : loadDailyDeals();
}

void StoreDataLoader::onContent() { pending_.completeItem(CONTENT); }

void StoreDataLoader::loadTracking() {
    if (tracking_->isLoaded()) {
        pending_.completeItem(TRACKING);
        return;
    }
    tracking_->load(life_.guard(
        [this](bool success) { success ? void(pending_.completeItem(TRACKING)) : fail(); }));
}

void StoreDataLoader::fail() {
    if (!pending_.hasItems()) return;
    pending_.reset();
    send(StoreSystemEvent::LOAD_FAILED);
}

void StoreDataLoader::loadBalances() {
    if (points_->loaded() && silver_->loaded()) {
        pending_.completeItem(BALANCES);
    } else {
        currencies_->execute(life_.guard([this](bool success) {
            if (!success) fail();
        }));
    }
}

void StoreDataLoader::onBalances(const wire::SyncPoints&) {
    if (points_->loaded() && silver_->loaded()) pending_.completeItem(BALANCES);
}

void StoreDataLoader::loadDailyDeals(Callback callback) {
    if (deals_->isCached()) {
        if (callback) callback(true);
        return;
    }
    waitingForDeals_.push_back(std::move(callback));
    if (waitingForDeals_.size() == 1) run(askForDeals());
}

Chain<> StoreDataLoader::askForDeals() {
    const auto answer =
        co_await meta_->ask(wire::GetDailyDeal(), withoutError, {.background = true});
    pending_.completeItem(DEALS);
    for (const Callback& callback : std::exchange(waitingForDeals_, {})) {
        if (callback) callback(answer.has_value());
    }
}

void StoreDataLoader::onDeals(const wire::DailyDeals& answer) {
    if (answer.error.empty()) deals_->load(answer.deals);
}

}  // namespace quill

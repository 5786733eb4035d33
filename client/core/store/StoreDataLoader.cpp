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
    sockets_->addListener("syncPoints", life_, this, &StoreDataLoader::onBalances);
    // The server tells new deals also without being asked.
    meta_->addListener("getDailyDealResult", life_, this, &StoreDataLoader::onDeals);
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

void StoreDataLoader::onBalances(const platform::Message&) {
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
    const auto answer = co_await meta_->ask({.route = "getDailyDeal",
                                             .answerRoute = "getDailyDealResult",
                                             .judge = withoutError,
                                             .options = {.background = true}});
    pending_.completeItem(DEALS);
    for (const Callback& callback : std::exchange(waitingForDeals_, {})) {
        if (callback) callback(answer.has_value());
    }
}

void StoreDataLoader::onDeals(const platform::Message& message) {
    const Received answer(message);
    if (!isSomething(answer.at("error"))) deals_->load(answer.at("deals"));
}

}  // namespace quill

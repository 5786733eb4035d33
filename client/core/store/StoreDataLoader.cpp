/*
 * Gathers what the shop needs before it opens: the content version, purchase tracking, balances
 * and daily deals. Each load() begins a new attempt, in which loadAll() asks for the content and
 * for whatever the models still lack, waits for all of it together and then sends CMS_READY.
 * Tracking or balances that fail end the attempt through fail(), while deals may be missing.
 */
#include "client/core/store/StoreDataLoader.h"

#include <utility>

#include "client/core/account/User.h"
#include "client/core/content/CMSSwitcher.h"
#include "client/core/currencies/UserCurrencyModel.h"
#include "client/core/currencies/UserStoreTrackingModel.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "client/core/store/DailyDealsModel.h"
#include "platform/tween/NextFrame.h"

namespace quill {

INJECTABLE(RequestUserCurrency)
INJECTABLE(StoreDataLoader)

void RequestUserCurrency::execute(std::function<void(bool)> callback) {
    run(ask(std::move(callback)));
}

Chain<> RequestUserCurrency::ask(std::function<void(bool)> callback) {
    const auto judge = [this](const wire::SyncPoints& balances) {
        // Balances that carry another user's id are marked as not meant for this request.
        return balances._id == user_->userId() ? Judgement::RIGHT : Judgement::OTHERS;
    };
    const auto answer = co_await meta_->ask(wire::RequestCurrency(), judge);
    if (callback) callback(answer.has_value());
}

void StoreDataLoader::postConstruct() {
    // The server tells new deals also without being asked.
    meta_->addListener(life_, this, &StoreDataLoader::onDeals);
}

void StoreDataLoader::load() {
    attempt_.renew();
    run(attempt_, loadAll());
}

Chain<> StoreDataLoader::loadAll() {
    Together all;
    const auto part = [&] {
        return attempt_.guard(
            [this, done = all.add()](bool success) { success ? done() : fail(); });
    };
    // Whoever can't have the content begins the session anew.
    content_->loadLatest(attempt_.guard([this, done = all.add()](const std::string& version) {
        version.empty() ? attempt_.renew() : done();
    }));
    if (!tracking_->isLoaded()) tracking_->load(part());
    if (!points_->loaded() || !silver_->loaded()) currencies_->execute(part());
    // The result is dropped on purpose: done() is called either way, so missing deals never hold
    // up the shop.
    if (!deals_->isLoaded()) loadDailyDeals([done = all.add()](bool) { done(); });
    co_await all.over();
    // Even if all parts were there at once, the event waits a frame, so callers of load() can
    // still begin to listen after it.
    co_await Pause{platform::NEXT_FRAME};
    send(StoreSystemEvent::CMS_READY);
}

void StoreDataLoader::fail() {
    attempt_.renew();
    send(StoreSystemEvent::LOAD_FAILED);
}

void StoreDataLoader::loadDailyDeals(Callback callback) {
    if (deals_->isCached()) {
        if (callback) callback(true);
        return;
    }
    waitingForDeals_.push_back(std::move(callback));
    // Only the first to wait sends a request; a second caller finds a size of 2 and shares the
    // answer.
    if (waitingForDeals_.size() == 1) run(askForDeals());
}

Chain<> StoreDataLoader::askForDeals() {
    const auto answer =
        co_await meta_->ask(wire::GetDailyDeal(), withoutError, {.background = true});
    // The list is emptied before the calls, so a callback may ask for deals again without
    // disturbing this loop, and that starts a new request.
    for (const Callback& callback : std::exchange(waitingForDeals_, {})) {
        if (callback) callback(answer.has_value());
    }
}

void StoreDataLoader::onDeals(const wire::DailyDeals& answer) {
    if (answer.error.empty()) deals_->load(answer.deals);
}

}  // namespace quill

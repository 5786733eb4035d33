#include "client/core/store/StoreDataLoader.h"

#include "client/core/content/CMSSwitcher.h"
#include "client/core/currencies/RequestUserCurrency.h"
#include "client/core/currencies/UserCurrencyModel.h"
#include "client/core/store/UserStoreTrackingModel.h"
#include "client/framework/sockets/SocketService.h"

namespace quill {

INJECTABLE(StoreDataLoader)

namespace {

constexpr const char* CONTENT = "loadCMS";
constexpr const char* TRACKING = "loadUserStoreTrack";
constexpr const char* BALANCES = "loadUserCurrency";

}  // namespace

void StoreDataLoader::postConstruct() {
    // Whoever sets the balances has heard the message before.
    sockets_->addListener("syncPoints", life_, this, &StoreDataLoader::onBalances);
}

void StoreDataLoader::load() {
    pending_.reset();
    pending_.callback = [this] { send(StoreSystemEvent::CMS_READY); };
    for (const char* item : {CONTENT, TRACKING, BALANCES}) pending_.add(item);
    content_->loadLatestOrFail(
        life_.guard([this](const std::string&) { restart(0.01, &StoreDataLoader::onContent); }));
    loadTracking();
    loadBalances();
}

void StoreDataLoader::onContent() { pending_.completeItem(CONTENT); }

void StoreDataLoader::loadTracking() {
    if (tracking_->isLoaded()) {
        pending_.completeItem(TRACKING);
        return;
    }
    tracking_->load(life_.guard([this](bool success) {
        if (success) pending_.completeItem(TRACKING);
    }));
}

void StoreDataLoader::loadBalances() {
    if (points_->loaded() && silver_->loaded()) {
        pending_.completeItem(BALANCES);
    } else {
        currencies_->execute();
    }
}

void StoreDataLoader::onBalances(const platform::Message&) {
    if (points_->loaded() && silver_->loaded()) pending_.completeItem(BALANCES);
}

}  // namespace quill

#include "client/core/currencies/UserStoreTrackingModel.h"

#include <algorithm>
#include <utility>

#include "base/ServerLoaded.h"
#include "base/Split.h"
#include "client/core/account/User.h"
#include "client/framework/http/RemoteRequest.h"
#include "client/framework/http/RemoteRequestService.h"
#include "client/framework/identity/UserEvent.h"
#include "client/framework/sockets/SocketEvent.h"
#include "client/framework/sockets/SocketService.h"
#include "economy/StoreItem.h"
#include "platform/tween/Clock.h"
#include "wire/messages/Api.h"
#include "wire/messages/Packs.h"

namespace quill {

INJECTABLE(UserStoreTrackingModel)

void UserStoreTrackingModel::postConstruct() {
    listen(UserEvent::CLEAR, &UserStoreTrackingModel::reset);
    listen(UserEvent::CHANGED, &UserStoreTrackingModel::reset);
    listen(SocketEvent::RECONNECTED, &UserStoreTrackingModel::reload);
    listen(StoreTrackingEvent::ITEM_EXPIRED, &UserStoreTrackingModel::reload);
    sockets_->addListener(wire::StoreTracking::ROUTE, life_, this,
                          &UserStoreTrackingModel::onTracking);
    sockets_->addListener(life_, this, &UserStoreTrackingModel::onPackOpened);
}

void UserStoreTrackingModel::reset() {
    isReloading_ = false;
    known_.userId.clear();
    known_.itemsRecord.clear();
    known_.timeUntilDailyPurchase.clear();
}

bool UserStoreTrackingModel::isLoaded() const {
    return user_->hasId() && known_.userId == user_->userId();
}

double UserStoreTrackingModel::now() const { return clock_->seconds(); }

void UserStoreTrackingModel::setData(const Received& message) {
    auto tracking = wire::read<wire::StoreTracking>(message);
    // What isn't told stays as it was.
    if (!tracking.freePackTimer) {
        tracking.freePackTimer = freePackTimeRemaining();
        tracking.freePackQuantity = known_.freePackQuantity;
    }
    if (!tracking.campaignUnlocks) tracking.campaignUnlocks = known_.campaignUnlocks;
    known_ = std::move(tracking);
    told_ = now();
    loadTimedDeal(wire::read<wire::TimedDeal>(message));
    send(StoreTrackingEvent::UPDATED);
}

void UserStoreTrackingModel::loadTimedDeal(const wire::TimedDeal& deal) {
    if (deal.nextTimedDealTimer) nextTimedDeal_ = now() + *deal.nextTimedDealTimer;
    if (deal.currentTimedDeal) timedDeal_ = *deal.currentTimedDeal;
    if (deal.currentTimedDealTimer) timedDealEnd_ = now() + *deal.currentTimedDealTimer;
}

void UserStoreTrackingModel::updateFreePackTimer(double seconds) {
    known_.freePackTimer = now() - told_ + seconds;
    known_.freePackQuantity = 0;
    send(StoreTrackingEvent::UPDATED);
}

void UserStoreTrackingModel::load(Callback callback) { ask(std::move(callback), false); }

void UserStoreTrackingModel::reload() {
    if (std::exchange(isReloading_, true)) return;
    ask([this](bool) { isReloading_ = false; }, true);
}

void UserStoreTrackingModel::ask(Callback callback, bool isQuiet) {
    const auto request = std::make_shared<RemoteRequest>(wire::Api::STORE_TRACKING);
    request->noFailDispatch = isQuiet;
    request->onFail = life_.guard([callback] { callback(false); });
    http_->get(request, life_.guard([this, callback](const json::value& reply) {
        const auto* tracking = platform::member(reply, "userStoreTracking").if_object();
        if (tracking) setData(Received(*tracking));
        callback(tracking != nullptr);
    }));
}

bool UserStoreTrackingModel::isOurs(const Received& message) const {
    return message.text("userId") == user_->userId() && !isSomething(message.at("error"));
}

void UserStoreTrackingModel::onTracking(const platform::Message& message) {
    const Received tracking(message);
    if (isOurs(tracking)) setData(tracking);
}

void UserStoreTrackingModel::onPackOpened(const wire::PackOpened& pack) {
    if (pack.timedFreeUpdateSeconds) updateFreePackTimer(*pack.timedFreeUpdateSeconds);
}

std::int32_t UserStoreTrackingModel::getItemExpireTime(std::string_view item) const {
    return static_cast<std::int32_t>(left(known_.expireTimesRemaining.get(item)));
}

bool UserStoreTrackingModel::isOnePerDayRestriction(const StoreItem& item) const {
    return item.onePerDay && left(known_.timeUntilDailyPurchase.get(item.name)) > 0;
}

std::int32_t UserStoreTrackingModel::getCampaignCount(std::string_view value) const {
    if (!known_.campaignUnlocks) return 0;
    const bool isList = value.find(',') != value.npos;
    return static_cast<std::int32_t>(
        std::ranges::count_if(*known_.campaignUnlocks, [&](const auto& campaign) {
            const auto& [name, isUnlocked] = campaign;
            return isUnlocked && (isList ? hasPart(value, ',', name) : name.starts_with(value));
        }));
}

std::string UserStoreTrackingModel::getCurrentTimedDeal() const {
    return now() > timedDealEnd_ ? std::string() : timedDeal_;
}

double UserStoreTrackingModel::getCurrentTimedDealTimeRemaining() const {
    return timedDealEnd_ - now();
}

bool UserStoreTrackingModel::shouldRequestNewDeal() const {
    return nextTimedDeal_ != 0 && now() >= nextTimedDeal_;
}

}  // namespace quill

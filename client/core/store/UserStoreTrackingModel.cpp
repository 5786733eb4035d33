#include "client/core/store/UserStoreTrackingModel.h"

#include <algorithm>
#include <utility>

#include "base/JsonLists.h"
#include "base/Split.h"
#include "client/core/account/User.h"
#include "client/core/store/StoreSystemEvent.h"
#include "client/framework/http/RemoteRequest.h"
#include "client/framework/http/RemoteRequestService.h"
#include "client/framework/identity/UserEvent.h"
#include "client/framework/sockets/SocketEvent.h"
#include "client/framework/sockets/SocketService.h"
#include "economy/StoreItem.h"
#include "platform/tween/Clock.h"
#include "wire/messages/Api.h"

namespace quill {

INJECTABLE(UserStoreTrackingModel)

void UserStoreTrackingModel::postConstruct() {
    listen(UserEvent::CLEAR, &UserStoreTrackingModel::reset);
    listen(UserEvent::CHANGED, &UserStoreTrackingModel::reset);
    listen(SocketEvent::RECONNECTED, &UserStoreTrackingModel::reload);
    listen(StoreSystemEvent::ITEM_EXPIRED, &UserStoreTrackingModel::reload);
    sockets_->addListener(wire::StoreTracking::ROUTE, life_, this,
                          &UserStoreTrackingModel::onTracking);
}

void UserStoreTrackingModel::reset() {
    loadedFor_.clear();
    isReloading_ = false;
    purchased_.clear();
    nextDays_.clear();
}

bool UserStoreTrackingModel::isLoaded() const {
    return user_->hasId() && loadedFor_ == user_->userId();
}

double UserStoreTrackingModel::now() const { return clock_->seconds(); }

void UserStoreTrackingModel::setData(const Received& tracking) {
    loadedFor_ = tracking.text("userId");
    purchased_ = readMap<std::int32_t>(tracking.at("itemsRecord"), toWhole);
    deckSlots_ = tracking.whole("deckSlots");
    boostEnd_ = in(tracking.whole("cpBoostTimeRemaining"));
    dailyDealEnd_ = in(tracking.whole("dailyDealTimer"));
    if (tracking.has("freePackTimer")) {
        freePackDue_ = in(tracking.whole("freePackTimer"));
        freePackQuantity_ = tracking.whole("freePackQuantity");
    }
    if (tracking.has("campaignUnlocks")) {
        campaigns_ = readMap<bool>(tracking.at("campaignUnlocks"), toFlag);
    }
    expiries_ = readMoments(tracking.at("expireTimesRemaining"));
    nextDays_ = readMoments(tracking.at("timeUntilDailyPurchase"));
    loadTimedDeal(wire::read<wire::TimedDeal>(tracking));
    send(StoreTrackingEvent::UPDATED);
}

UserStoreTrackingModel::Moments UserStoreTrackingModel::readMoments(
    const json::value& seconds) const {
    return readMap<Moment>(seconds,
                           [this](const json::value& left) { return now() + toReal(left); });
}

void UserStoreTrackingModel::loadTimedDeal(const wire::TimedDeal& deal) {
    if (deal.nextTimedDealTimer) nextTimedDeal_ = now() + *deal.nextTimedDealTimer;
    if (deal.currentTimedDeal) timedDeal_ = *deal.currentTimedDeal;
    if (deal.currentTimedDealTimer) timedDealEnd_ = now() + *deal.currentTimedDealTimer;
}

void UserStoreTrackingModel::updateFreePackTimer(double seconds) {
    freePackDue_ = now() + seconds;
    freePackQuantity_ = 0;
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

std::int32_t UserStoreTrackingModel::getItemExpireTime(std::string_view item) const {
    return static_cast<std::int32_t>(left(expiries_.get(item)));
}

bool UserStoreTrackingModel::isOnePerDayRestriction(const StoreItem& item) const {
    return item.onePerDay && left(nextDays_.get(item.name)) > 0;
}

std::int32_t UserStoreTrackingModel::getCampaignCount(std::string_view value) const {
    const bool isList = value.find(',') != value.npos;
    return static_cast<std::int32_t>(std::ranges::count_if(campaigns_, [&](const auto& campaign) {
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

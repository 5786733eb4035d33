#include "client/core/currencies/UserCurrencyModel.h"

#include "base/Received.h"
#include "client/core/account/User.h"
#include "client/framework/http/HttpBus.h"
#include "client/framework/sockets/SocketService.h"
#include "rules/state/match/MatchEvent.h"
#include "wire/messages/Api.h"

namespace quill {

INJECTABLE(UserCurrencyModel)
INJECTABLE(UserHardCurrencyModel)
INJECTABLE(UserShardsModel)

bool Balance::loaded() const { return user_->hasId() && loadedFor_ == user_->userId(); }

void Balance::set(std::int32_t amount) {
    amount_ = amount;
    send(update_);
}

void UserCurrencyModel::postConstruct() {
    http_->listen(wire::Api::LOAD_META_POINTS, life_, this, &UserCurrencyModel::onTotal);
    sockets_->addListener(life_, this, &UserCurrencyModel::onEndOfGame);
    listen(MatchEvent::RESET, &UserCurrencyModel::resetEarned);
}

void UserCurrencyModel::setAmount(std::int32_t amount) {
    loadedFor_ = user_->userId();
    set(amount);
}

void UserCurrencyModel::resetEarned() {
    earned_ = 0;
    capped_ = false;
    dailyClientCapped_ = false;
}

void UserCurrencyModel::onTotal(const RouteMessage& message) {
    const Received total = message.values();
    if (total.has("total")) setAmount(total.whole("total"));
}

void UserCurrencyModel::onEndOfGame(const wire::EndOfGamePay& pay) {
    setAmount(std::int32_t(pay.total));
    earned_ = pay.amount;
    capped_ = pay.capped;
    dailyClientCapped_ = pay.dailyCapped;
}

void UserHardCurrencyModel::postConstruct() {
    for (const char* route : {wire::Api::LOAD_HARD_CURRENCY, wire::Api::HARD_CURRENCY_AWARD}) {
        http_->listen(route, life_, this, &UserHardCurrencyModel::onTotal);
    }
}

void UserHardCurrencyModel::setAmount(std::int32_t amount, const std::string& userId) {
    if (!userId.empty()) loadedFor_ = userId;
    set(amount);
}

void UserHardCurrencyModel::onTotal(const RouteMessage& message) {
    const Received total = message.values();
    if (total.has("total")) setAmount(total.whole("total"), total.text("userId"));
}

void UserShardsModel::setAmount(std::int32_t amount, const std::string& userId) {
    if (!userId.empty()) loadedFor_ = userId;
    set(amount);
}

}  // namespace quill

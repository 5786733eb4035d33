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

void Balance::postConstruct() { sockets_->addListener(life_, this, &Balance::onBalances); }

void Balance::onBalances(const wire::SyncPoints& balances) {
    setAmount(std::int32_t(balances.*field_), balances._id);
}

void Balance::listenTo(const char* route) { http_->listen(route, life_, this, &Balance::onTotal); }

void Balance::onTotal(const RouteMessage& message) {
    const Received total = message.values();
    if (total.has("total")) setAmount(total.whole("total"), total.text("userId"));
}

bool Balance::loaded() const { return user_->hasId() && loadedFor_ == user_->userId(); }

void Balance::setAmount(std::int32_t amount, const std::string& userId) {
    if (!userId.empty()) loadedFor_ = userId;
    amount_ = amount;
    send(update_);
}

void UserCurrencyModel::postConstruct() {
    Balance::postConstruct();
    listenTo(wire::Api::LOAD_META_POINTS);
    sockets_->addListener(life_, this, &UserCurrencyModel::onEndOfGame);
    listen(MatchEvent::RESET, &UserCurrencyModel::resetEarned);
}

void UserCurrencyModel::setAmount(std::int32_t amount, const std::string&) {
    Balance::setAmount(amount, user_->userId());
}

void UserCurrencyModel::onEndOfGame(const wire::EndOfGamePay& pay) {
    setAmount(std::int32_t(pay.total));
    last_ = pay;
}

void UserHardCurrencyModel::postConstruct() {
    Balance::postConstruct();
    listenTo(wire::Api::LOAD_HARD_CURRENCY);
    listenTo(wire::Api::HARD_CURRENCY_AWARD);
}

}  // namespace quill

#include "client/core/currencies/RequestUserCurrency.h"

#include "client/core/account/User.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"

namespace quill {

INJECTABLE(RequestUserCurrency)

void RequestUserCurrency::execute() { run(ask()); }

Chain<> RequestUserCurrency::ask() {
    const auto judge = [this](const Received& balances) {
        return balances.text("_id") == user_->userId() ? Judgement::RIGHT : Judgement::OTHERS;
    };
    co_await meta_->ask({.route = "requestCurrency", .answerRoute = "syncPoints", .judge = judge});
}

}  // namespace quill

#include "client/core/currencies/RequestUserCurrency.h"

#include <utility>

#include "client/core/account/User.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "wire/messages/Store.h"

namespace quill {

INJECTABLE(RequestUserCurrency)

void RequestUserCurrency::execute(std::function<void(bool)> callback) {
    run(ask(std::move(callback)));
}

Chain<> RequestUserCurrency::ask(std::function<void(bool)> callback) {
    const auto judge = [this](const wire::SyncPoints& balances) {
        return balances._id == user_->userId() ? Judgement::RIGHT : Judgement::OTHERS;
    };
    const auto answer = co_await meta_->ask(wire::RequestCurrency(), judge);
    if (callback) callback(answer.has_value());
}

}  // namespace quill

/*
 * Requests a new timed deal when one is due, and tells the server once per user and item that an
 * offer was seen.
 */
#include "client/core/store/TimedOffers.h"

#include "client/core/account/User.h"
#include "client/core/currencies/UserStoreTrackingModel.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "economy/StoreItem.h"
#include "wire/messages/Store.h"

namespace quill {

INJECTABLE(RequestNewTimedDeal)
INJECTABLE(ReportStoreSawItem)

void RequestNewTimedDeal::execute(std::function<void(bool success)> callback) {
    // The callback is called unchecked on both paths, so it must not be empty; here it runs within
    // the call.
    if (!tracking_->shouldRequestNewDeal()) return callback(true);
    run(ask(std::move(callback)));
}

Chain<> RequestNewTimedDeal::ask(std::function<void(bool success)> callback) {
    const auto deal =
        co_await meta_->ask(wire::RequestTimedDeal(), withoutError, {.background = true});
    if (deal) tracking_->loadTimedDeal(*deal);
    callback(deal.has_value());
}

void ReportStoreSawItem::execute(const StoreItem& item) {
    const std::string user = user_->userId();
    // The item is noted before the answer comes, so seeing it again meanwhile sends nothing.
    if (told_[user].insert(item.name).second) run(tell(user, item.name));
}

// Both strings are copies, so they outlast the wait, and a failure is undone for the user who saw
// the item.
Chain<> ReportStoreSawItem::tell(std::string user, std::string item) {
    const auto answer =
        co_await meta_->ask(wire::SawStoreItem{item}, withoutError, {.background = true});
    // It is told again when the player sees it again.
    if (!answer) told_[user].erase(item);
}

}  // namespace quill

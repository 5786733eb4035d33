/*
 * Asks the player to confirm the price of a locked pack, then checks that they can pay it.
 * execute() opens the dialog and pay() runs on confirmation. The callback hears false for a plain
 * payment and true for an exchange to silver; when the player cancels, it isn't called.
 */
#include "client/core/packs/UnlockPack.h"

#include "base/Util.h"
#include "client/controller/DialogPopupController.h"
#include "client/controller/View.h"
#include "client/controller/WindowEvent.h"
#include "client/core/analytics/AnalyticsController.h"
#include "client/core/currencies/ShowNotEnoughCP.h"

namespace quill {

INJECTABLE(UnlockPack)

void UnlockPack::execute(const UserPack& pack, const std::string& version, Callback callback) {
    const std::string price =
        NumberUtil::commas(pack.openPrice) + " " +
        localeText(pack.isPaidInSilver() ? "common.bitPoints" : "common.cardPoints");
    const auto question =
        dialogs_->confirm(localeText("lockedPack.body", {price}), localeText("lockedPack.cancel"),
                          localeText("lockedPack.confirm"));
    // Pack, version and callback are copied, as the answer comes after execute() has returned.
    question->events().listen(WindowResult::CONFIRMED, life_,
                              [this, pack, version, callback] { pay(pack, version, callback); });
}

void UnlockPack::pay(const UserPack& pack, const std::string& version, const Callback& callback) {
    const Currency currency = pack.isPaidInSilver() ? Currency::SILVER : Currency::CARD_POINTS;
    const auto payWithSilver = [this, pack, callback](std::int32_t silver) {
        track(pack, silver, true);
        callback(true);
    };
    // UserPacksModel splits this text at its last colon to find the price, so both must keep the
    // same form.
    const std::string item = pack.name + ":" + std::to_string(pack.id);
    if (!shortage_->canPay(pack.openPrice, currency,
                           {"unlock_pack", item, 1, version, payWithSilver})) {
        return;
    }
    // Only silver is tracked here; a payment in card points goes unreported.
    if (pack.isPaidInSilver()) track(pack, pack.openPrice, false);
    callback(false);
}

void UnlockPack::track(const UserPack& pack, std::int32_t silver, bool isExchange) {
    analytics_->trackBPSpend("unlockPack", pack.name, {}, {}, silver, isExchange);
}

}  // namespace quill

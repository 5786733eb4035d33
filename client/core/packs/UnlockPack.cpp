#include "client/core/packs/UnlockPack.h"

#include "base/Util.h"
#include "client/controller/DialogPopupController.h"
#include "client/controller/View.h"
#include "client/controller/WindowEvent.h"
#include "client/core/analytics/AnalyticsController.h"
#include "client/core/currencies/ShowNotEnoughCP.h"
#include "client/core/currencies/UserCurrencyModel.h"

namespace quill {

INJECTABLE(UnlockPack)

void UnlockPack::execute(const UserPack& pack, const std::string& version, Callback callback) {
    const std::string price =
        NumberUtil::commas(pack.openPrice) + " " +
        localeText(pack.isPaidInSilver() ? "common.bitPoints" : "common.cardPoints");
    const auto question =
        dialogs_->confirm(localeText("lockedPack.body", {price}), localeText("lockedPack.cancel"),
                          localeText("lockedPack.confirm"));
    question->events().listen(WindowResult::CONFIRMED, life_,
                              [this, pack, version, callback] { pay(pack, version, callback); });
}

void UnlockPack::pay(const UserPack& pack, const std::string& version, const Callback& callback) {
    if (pack.isPaidInSilver()) {
        if (pack.openPrice > silver_->amount()) {
            return send(HCBuyEvent::NEED_BIT_POINTS, std::int32_t(pack.openPrice));
        }
        track(pack, pack.openPrice, false);
    } else if (pack.openPrice > points_->amount()) {
        return shortage_->execute("unlock_pack", pack.name + ":" + std::to_string(pack.id), 1,
                                  version, [this, pack, callback](std::int32_t silver) {
                                      track(pack, silver, true);
                                      callback(true);
                                  });
    }
    callback(false);
}

void UnlockPack::track(const UserPack& pack, std::int32_t silver, bool isExchange) {
    analytics_->trackBPSpend("unlockPack", pack.name, {}, {}, silver, isExchange);
}

}  // namespace quill

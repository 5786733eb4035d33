#include "client/core/store/RedeemPromoCode.h"

#include <algorithm>

#include "client/controller/DialogPopupController.h"
#include "client/core/analytics/AnalyticsController.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "client/framework/identity/Auth.h"

namespace quill {

INJECTABLE(RedeemPromoCode)

namespace {

// Each has a text of its own; whatever else the server says is an error.
constexpr std::string_view REFUSALS[] = {"alreadyUsed", "invalid",       "wait",
                                         "oneCodeOnly", "accountTooOld", "mustPurchase"};

}  // namespace

void RedeemPromoCode::postConstruct() {
    meta_->addListener(life_, this, &RedeemPromoCode::onAttributionCode);
}

void RedeemPromoCode::execute(const std::string& code, const Callback& callback) {
    if (code.empty()) return callback(false);
    run(redeem(code, callback));
}

Chain<> RedeemPromoCode::redeem(std::string code, Callback callback) {
    const auto answer = co_await meta_->ask(wire::RedeemPromoCode{code}, {}, {.noRetry = true});
    const bool isRedeemed = answer && answer->error.empty();
    if (isRedeemed) {
        analytics_->track("PromoCode", {{"code", answer->code.value_or("")}});
    } else if (answer) {
        dialogs_->basic(explain(*answer));
    } else {
        dialogs_->connectionError();
    }
    callback(isRedeemed);
}

std::string RedeemPromoCode::explain(const wire::PromoCodeRedeemed& refusal) const {
    const std::string& error = refusal.error;
    const bool isKnown = std::ranges::count(REFUSALS, error) > 0;
    const std::string value =
        error == "mustPurchase"
            ? localeText("crossPromoGame." + refusal.crossPromoGame.value_or(""))
            : refusal.textValue.value_or("");
    return localeText("promoCode." + (isKnown ? error : std::string("error")), {value});
}

void RedeemPromoCode::onAttributionCode(const wire::AttributionCode& news) {
    auth_->saveAttributionCode(news.newCode);
}

}  // namespace quill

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
    meta_->addListener("attributionCodeUpdated", life_, this, &RedeemPromoCode::onAttributionCode);
}

void RedeemPromoCode::execute(const std::string& code, const Callback& callback) {
    if (code.empty()) return callback(false);
    run(redeem(code, callback));
}

Chain<> RedeemPromoCode::redeem(std::string code, Callback callback) {
    const auto answer = co_await meta_->ask({.route = "redeemPromoCode",
                                             .answerRoute = "redeemPromoCodeResult",
                                             .data = {{"code", code}, {"steamId", nullptr}},
                                             .options = {.noRetry = true, .background = true}});
    const bool isRedeemed = answer && answer->text("error").empty();
    if (isRedeemed) {
        analytics_->track("PromoCode", {{"code", answer->text("code")}});
    } else {
        dialogs_->basic(explain(answer.value_or(Received())));
    }
    callback(isRedeemed);
}

std::string RedeemPromoCode::explain(const Received& refusal) const {
    const std::string error = refusal.text("error");
    const bool isKnown = std::ranges::count(REFUSALS, error) > 0;
    const std::string value = error == "mustPurchase"
                                  ? localeText("crossPromoGame." + refusal.text("crossPromoGame"))
                                  : refusal.text("textValue");
    return localeText("promoCode." + (isKnown ? error : std::string("error")), {value});
}

void RedeemPromoCode::onAttributionCode(const platform::Message& message) {
    auth_->saveAttributionCode(Received(message).text("newCode"));
}

}  // namespace quill

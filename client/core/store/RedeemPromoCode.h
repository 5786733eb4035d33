#pragma once

#include <functional>
#include <string>

#include "client/controller/BusDispatcher.h"
#include "wire/messages/Store.h"

namespace quill {

class AnalyticsController;
class Auth;
class DialogPopupController;
class SocketMetaGameRequestManager;

/// Hands in a code that somebody gave the player. What it brings comes as a reward.
class RedeemPromoCode : public BusDispatcher {
public:
    void postConstruct();

    using Callback = std::function<void(bool success)>;
    void execute(const std::string& code, const Callback& callback);

private:
    Chain<> redeem(std::string code, Callback callback);
    std::string explain(const wire::PromoCodeRedeemed& refusal) const;
    void onAttributionCode(const wire::AttributionCode& news);

    Inject<AnalyticsController> analytics_;
    Inject<Auth> auth_;
    Inject<DialogPopupController> dialogs_;
    Inject<SocketMetaGameRequestManager> meta_;
};

}  // namespace quill

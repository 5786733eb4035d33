#include "client/core/ads/RedeemRewardedVideo.h"

#include "base/Received.h"
#include "client/core/analytics/AnalyticsController.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "platform/data/Json.h"

namespace quill {

INJECTABLE(RedeemRewardedVideo)

namespace {

constexpr const char* ROUTE = "redeemVideo";
constexpr double RETRY = 5;  // seconds

}  // namespace

void RedeemRewardedVideo::postConstruct() {
    requests_->addListener("redeemVideoResult", life_, this, &RedeemRewardedVideo::onResult);
}

void RedeemRewardedVideo::send(const std::string& clientId, const std::string& networkName) {
    if (!inProgress_) clientId_ = clientId;
    analytics_->track("Ad_Watch_Complete", {{"network", networkName}});
    request();
}

void RedeemRewardedVideo::request() {
    if (inProgress_) {
        ++pending_;
        return;
    }
    inProgress_ = true;
    const json::object data = {{"clientId", clientId_}, {"background", true}};
    requests_->request(ROUTE, std::make_shared<json::object>(data),
                       life_.guard([this](bool success) { onComplete(success); }));
}

void RedeemRewardedVideo::onResult(const platform::Message& message) {
    if (!Received(message).has("error")) {
        requests_->onSuccess(ROUTE);
    } else {
        requests_->failure(ROUTE);
    }
}

void RedeemRewardedVideo::onComplete(bool success) {
    if (!success) after(RETRY, &RedeemRewardedVideo::request);
    inProgress_ = false;
    if (pending_ == 0) return;
    --pending_;
    request();
}

}  // namespace quill

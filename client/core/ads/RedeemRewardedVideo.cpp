#include "client/core/ads/RedeemRewardedVideo.h"

#include "base/Received.h"
#include "client/core/analytics/AnalyticsController.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "platform/data/Json.h"
#include "wire/messages/Rewards.h"

namespace quill {

INJECTABLE(RedeemRewardedVideo)

namespace {
constexpr double RETRY = 5;  // seconds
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
    run(redeem());
}

Chain<> RedeemRewardedVideo::redeem() {
    const auto answer = co_await requests_->ask(wire::RedeemVideo{clientId_}, withoutError);
    if (!answer) after(RETRY, &RedeemRewardedVideo::request);
    inProgress_ = false;
    if (pending_ == 0) co_return;
    --pending_;
    request();
}

}  // namespace quill

/*
 * Listens on the HTTP bus for silver and card points that come with replies. Silver for the
 * present user waits for its turn in the popup sequence; then its gift id is confirmed to the
 * server and looked up among the rewards already seen, and a known one opens no window. Card
 * points go straight to their popup controller.
 */
#include <string>

#include "base/GrowingPause.h"
#include "base/Received.h"
#include "client/controller/BusDispatcher.h"
#include "client/controller/WindowController.h"
#include "client/core/account/User.h"
#include "client/core/match/PopupSequenceController.h"
#include "client/core/rewards/RewardDisplayTracking.h"
#include "client/core/rewards/RewardPopupControllers.h"
#include "client/framework/http/HttpBus.h"
#include "client/framework/http/RemoteRequest.h"
#include "client/framework/http/RemoteRequestService.h"
#include "wire/messages/Api.h"

namespace quill {

/// Silver that comes along with an HTTP reply: shown once, and confirmed until the server has heard
/// it.
class ServerAwardedHardCurrency : public BusDispatcher {
public:
    void postConstruct();

private:
    void onAward(const RouteMessage& message);
    void show(const Received& award);
    /// Again after the pause, in seconds, when it fails.
    void confirm(const std::string& giftId, GrowingPause pause);

    Inject<HttpBus> messages_;
    Inject<PopupSequenceController> sequence_;
    Inject<RemoteRequestService> http_;
    Inject<RewardDisplayTracking> seen_;
    Inject<User> user_;
    Inject<WindowController> windows_;
};

/// Card points that come the same way. Nobody waits for a confirmation.
class ShowCPEarnedOnServerCommand : public BusListener {
public:
    void postConstruct();

private:
    void onGift(const RouteMessage& message);

    Inject<CPPopupController> popups_;
    Inject<HttpBus> messages_;
};

INJECTABLE(ServerAwardedHardCurrency)
INJECTABLE(ShowCPEarnedOnServerCommand)

void ServerAwardedHardCurrency::postConstruct() {
    messages_->listen(wire::Api::HARD_CURRENCY_AWARD, life_, this,
                      &ServerAwardedHardCurrency::onAward);
}

void ServerAwardedHardCurrency::onAward(const RouteMessage& message) {
    const Received award = message.values();
    // An award for another account ends here, neither shown nor confirmed.
    if (award.text("userId") != user_->userId()) return;
    sequence_->show(PostMatchPopup::HARD_CURRENCY, [this, award] { show(award); });
}

void ServerAwardedHardCurrency::show(const Received& award) {
    constexpr const char* KIND = "bp";
    const std::string gift = award.text("giftId");
    // Without an id there is nothing to confirm or to recognise again, so such an award opens the
    // window each time.
    if (!gift.empty()) {
        // Comes before the check for repeats, so a gift that arrives again is confirmed again even
        // though its window stays closed.
        confirm(gift, GrowingPause(2, 32));
        // No window opens for a repeat, so the sequence is told here to go on.
        if (seen_->isRewardSeen(KIND, gift)) return sequence_->continueDisplay();
        seen_->rewardSeen(KIND, gift);
    }
    windows_->showWindow(Windows::SILVER_EARNED, DataMap::with("reward", award));
}

void ServerAwardedHardCurrency::confirm(const std::string& giftId, GrowingPause pause) {
    const auto request = std::make_shared<RemoteRequest>(wire::Api::SILVER_RECEIVED);
    request->vars = {{"giftId", giftId}};
    request->onFail = life_.guard([this, giftId, pause]() mutable {
        // Advances the captured pause, hence the mutable lambda; the next confirm gets a copy that
        // carries on from there instead of starting over. The number of tries has no limit.
        const double seconds = pause.next();
        after(seconds, [=, this] { confirm(giftId, pause); });
    });
    http_->request(request);
}

void ShowCPEarnedOnServerCommand::postConstruct() {
    messages_->listen(wire::Api::CP_GIFT, life_, this, &ShowCPEarnedOnServerCommand::onGift);
}

void ShowCPEarnedOnServerCommand::onGift(const RouteMessage& message) {
    popups_->add(message.values());
}

}  // namespace quill

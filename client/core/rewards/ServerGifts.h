#pragma once

#include <string>

#include "base/GrowingPause.h"
#include "base/Received.h"
#include "client/controller/BusDispatcher.h"

namespace quill {

class CPPopupController;
class HttpBus;
class PopupSequenceController;
class RemoteRequestService;
class RewardDisplayTracking;
class User;
class WindowController;
struct RouteMessage;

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

}  // namespace quill

#pragma once

#include <string>

#include "client/controller/BusDispatcher.h"
#include "platform/data/JsonFwd.h"

namespace platform {
class NativeStage;
}

namespace quill {

class DialogPopupController;
class MatchLoadingModel;
class MatchModel;
class RealtimeQueueManager;
class SocketService;
class StateController;
class WindowController;

/// Decides which servers stay connected and how often the one of the matches is asked for a life
/// sign. It also ends the session when the account logs in on another device.
class SocketConnectionsManager : public BusDispatcher {
public:
    void postConstruct();

    void updateConnection();

private:
    void onDisplayed();
    void onDataTimeout();
    void onUserChanged();
    void onUserReady();
    void onOtherDevice(const platform::Message& message);
    void finishEnding();

    bool needsServers() const;
    bool isSplashIdle() const;
    bool needsFastPing() const;

    Inject<SocketService> socket_;
    Inject<StateController> states_;
    Inject<DialogPopupController> dialogs_;
    Inject<platform::NativeStage> stage_;
    Inject<MatchModel> match_;
    Inject<MatchLoadingModel> matchLoading_;
    Inject<RealtimeQueueManager> queue_;
    Inject<WindowController> windows_;
    bool ending_ = false;
};

}  // namespace quill

#pragma once

#include "base/Chain.h"
#include "client/controller/BusDispatcher.h"

namespace platform {
class Clock;
class NativeStage;
struct Key;
}  // namespace platform

namespace quill {

class Config;
class MatchController;
class MatchModel;
class UpdateCurrentMatch;
class WindowController;
struct ResyncStatusModel;

/// Throws away a match that may differ from the server's, and loads it anew under a curtain.
class ResyncMatch : public BusDispatcher {
public:
    void postConstruct();

private:
    void onKey(const platform::Key& key);
    void start();
    Chain<> reload();
    void finish();

    Inject<Config> config_;
    Inject<MatchController> controller_;
    Inject<MatchModel> match_;
    Inject<platform::Clock> clock_;
    Inject<platform::NativeStage> stage_;
    Inject<ResyncStatusModel> status_;
    Inject<UpdateCurrentMatch> loader_;
    Inject<WindowController> windows_;
};

}  // namespace quill

#pragma once

#include <cstdint>
#include <string>

#include "client/controller/BusDispatcher.h"

namespace quill {

class AnalyticsController;
class SocketMetaGameRequestManager;

/// Has the server reward each video that was watched, one after the other.
class RedeemRewardedVideo : public BusDispatcher {
public:
    void send(const std::string& clientId, const std::string& networkName);
    bool inProgress() const { return inProgress_; }

private:
    void request();
    Chain<> redeem();

    Inject<AnalyticsController> analytics_;
    Inject<SocketMetaGameRequestManager> requests_;
    bool inProgress_ = false;
    std::int32_t pending_ = 0;
    std::string clientId_;
};

}  // namespace quill

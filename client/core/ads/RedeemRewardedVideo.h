#pragma once

#include <cstdint>
#include <string>

#include "base/BusListener.h"
#include "platform/data/JsonFwd.h"

namespace quill {

class AnalyticsController;
class SocketMetaGameRequestManager;

/// Has the server reward each video that was watched, one after the other.
class RedeemRewardedVideo : public BusListener {
public:
    void postConstruct();

    void send(const std::string& clientId, const std::string& networkName);
    bool inProgress() const { return inProgress_; }

private:
    void request();
    void onResult(const platform::Message& message);
    void onComplete(bool success);

    Inject<AnalyticsController> analytics_;
    Inject<SocketMetaGameRequestManager> requests_;
    bool inProgress_ = false;
    std::int32_t pending_ = 0;
    std::string clientId_;
};

}  // namespace quill

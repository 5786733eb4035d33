#pragma once

#include "base/BusListener.h"
#include "platform/data/JsonFwd.h"
#include "wire/messages/Session.h"

namespace quill {

class AppVersionModel;
class OutOfDate;
struct RuleSwitches;
class ServerClock;
class SocketService;

inline constexpr Event<> SERVER_CONFIG_UPDATED{"serverConfigUpdated"};

/// What the "meta" server has said each time that it has accepted the login: switches and numbers
/// for this client.
class ServerConfigData : public BusListener, public wire::Authenticated {
public:
    ServerConfigData();
    void postConstruct();

    bool isLoaded = false;

private:
    void onAuthenticated(const platform::Message& message);

    Inject<ServerClock> clock_;
    Inject<SocketService> socket_;
    Inject<AppVersionModel> version_;
    Inject<OutOfDate> outOfDate_;
    Inject<RuleSwitches> rules_;
};

}  // namespace quill

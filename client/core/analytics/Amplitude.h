#pragma once

#include <list>
#include <memory>
#include <string>

#include "base/Inject.h"
#include "platform/data/JsonFwd.h"
#include "platform/events/Lifetime.h"

namespace platform {
class Network;
class Runtime;
class Tweener;
}  // namespace platform

namespace quill {

class AppVersionModel;
class Auth;
struct BuildSettings;
class Config;
class GenericIdService;
class IsPayingUserModel;
class ServerConfigData;
class User;

/// Sends events to the analytics service, each with what is known of the player at that moment, and
/// tries until it gets through.
class Amplitude {
public:
    Amplitude();
    ~Amplitude();

    void sessionStart(const std::string& userGuid);
    void send(const std::string& eventName, const json::object& properties,
              const std::string& userGuid);

private:
    struct Transfer;
    using Transfers = std::list<Transfer>;

    json::object userProperties();
    void start(Transfers::iterator transfer);

    Inject<AppVersionModel> version_;
    Inject<Auth> auth_;
    Inject<BuildSettings> settings_;
    Inject<Config> config_;
    Inject<GenericIdService> ids_;
    Inject<Injector> injector_;
    Inject<IsPayingUserModel> isPaying_;
    Inject<ServerConfigData> serverConfig_;
    Inject<User> user_;
    Inject<platform::Network> network_;
    Inject<platform::Runtime> runtime_;
    Inject<platform::Tweener> tweener_;
    Transfers transfers_;
    platform::Lifetime life_;
};

}  // namespace quill

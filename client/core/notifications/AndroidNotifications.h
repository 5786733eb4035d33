#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "base/BusListener.h"

namespace platform {
class Clock;
class NativeStage;
class Runtime;
}  // namespace platform

namespace quill {

struct BuildSettings;
class Debug;
class IPushExtension;
class RemoteRequestService;
class User;

/// Registers the device for push notifications, tells the server its token, and puts what arrives
/// on the bus.
class AndroidNotifications : public BusListener {
public:
    void postConstruct();

private:
    bool isDesktop() const;
    void setUp();
    void requestRegistration();
    void uploadToken();
    void onUploadFailed();
    void onRegistered(const std::string& token);
    void onReceived(const std::string& info, bool opened);
    void onActivate();
    void onDeactivate();

    Inject<BuildSettings> settings_;
    Inject<Debug> debug_;
    Inject<IPushExtension> extension_;
    Inject<RemoteRequestService> http_;
    Inject<User> user_;
    Inject<platform::Clock> clock_;
    Inject<platform::NativeStage> stage_;
    Inject<platform::Runtime> runtime_;
    bool hasExtension_ = false;
    std::string token_;
    std::optional<std::int64_t> registration_;  // microseconds since the start
    double retryDelay_ = 1;                     // seconds
};

}  // namespace quill

#pragma once

#include <list>
#include <memory>
#include <string>

#include "base/Inject.h"
#include "platform/data/JsonFwd.h"
#include "platform/events/Lifetime.h"

namespace platform {
class Network;
class Tweener;
}  // namespace platform

namespace quill {

class AnalyticsRecord;
struct BuildSettings;
class Config;
class GenericIdService;
class User;

/// Sends events to the analytics service, each with what is known of the player at that moment, and
/// tries until it gets through.
class Amplitude {
public:
    Amplitude();
    ~Amplitude();

    /// Whether there is a service, and this build and account are to report to it.
    bool isWanted() const;
    void sessionStart(const std::string& userGuid);
    void send(const std::string& eventName, const json::object& properties,
              const std::string& userGuid);

private:
    struct Transfer;
    using Transfers = std::list<Transfer>;

    void start(Transfers::iterator transfer);

    Inject<AnalyticsRecord> record_;
    Inject<BuildSettings> settings_;
    Inject<Config> config_;
    Inject<GenericIdService> ids_;
    Inject<User> user_;
    Inject<platform::Network> network_;
    Inject<platform::Tweener> tweener_;
    Transfers transfers_;
    platform::Lifetime life_;
};

}  // namespace quill

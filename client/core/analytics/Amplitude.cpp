#include "client/core/analytics/Amplitude.h"

#include <cmath>

#include "base/GenericIdService.h"
#include "base/GrowingPause.h"
#include "base/ServerLoaded.h"
#include "client/core/account/User.h"
#include "client/core/analytics/IsPayingUserModel.h"
#include "client/core/analytics/PlayerFacts.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/framework/config/AppVersionModel.h"
#include "client/framework/config/BuildSettings.h"
#include "client/framework/config/Config.h"
#include "client/framework/identity/Auth.h"
#include "platform/app/Runtime.h"
#include "platform/data/Encoding.h"
#include "platform/data/Json.h"
#include "platform/net/Network.h"
#include "platform/tween/Tweener.h"

namespace quill {

/// What each event says of the player, the device and the build.
class AnalyticsRecord {
public:
    json::object get();

private:
    json::object userProperties();

    Inject<AppVersionModel> version_;
    Inject<Auth> auth_;
    Inject<Config> config_;
    Inject<IsPayingUserModel> isPaying_;
    Inject<PlayerFacts> player_;
    Inject<ServerConfigData> serverConfig_;
    Inject<User> user_;
    Inject<platform::Runtime> runtime_;
};

INJECTABLE(Amplitude)
INJECTABLE(AnalyticsRecord)
INJECTABLE(PlayerFacts)

namespace {

constexpr double DAY = 86'400;  // seconds

constexpr struct {
    int days;
    const char* name;
} AGES[] = {{30, "30 days"}, {14, "2 weeks"}, {7, "1 week"}, {5, "5 days"},
            {3, "3 days"},   {2, "2 days"},   {1, "1 days"}};

const char* categoryOf(double days) {
    for (const auto& age : AGES) {
        if (days >= age.days) return age.name;
    }
    return "0 days";
}

}  // namespace

struct Amplitude::Transfer {
    std::string url;
    GrowingPause pause{2, 16};
    std::unique_ptr<platform::HttpCall> call = nullptr;
};

Amplitude::Amplitude() = default;
Amplitude::~Amplitude() = default;

bool Amplitude::isWanted() const {
    return !settings_->analyticsAddress.empty() && !config_->beta && !config_->devMode &&
           !isListed(user_->userName(), settings_->analyticsExcludedUsers);
}

void Amplitude::sessionStart(const std::string& userGuid) {
    send("[Amplitude] Start Session", {}, userGuid);
}

void Amplitude::send(const std::string& eventName, const json::object& properties,
                     const std::string& userGuid) {
    json::object event = record_->get();
    event["user_id"] = event["device_id"] = userGuid;
    event["event_type"] = eventName;
    event["event_properties"] = properties;
    event["insert_id"] = ids_->generateMockGuid();
    const std::string url = settings_->analyticsAddress +
                            "?api_key=" + platform::encodeUrl(settings_->analyticsKey) +
                            "&event=" + platform::encodeUrl(platform::writeJson(event));
    start(transfers_.insert(transfers_.end(), Transfer{url}));
}

json::object AnalyticsRecord::get() {
    return {{"user_properties", userProperties()}, {"app_version", version_->get()},
            {"platform", config_->platform()},     {"os_name", runtime_->osName()},
            {"language", runtime_->language()},    {"country", runtime_->locale()}};
}

json::object AnalyticsRecord::userProperties() {
    const double days = std::floor(user_->getAccountAgeSeconds() / DAY);
    json::object properties = player_->get();
    properties.insert({{"attributionCode", textOrNull(auth_->getAttributionCode())},
                       {"isPaying", isPaying_->isPaying()},
                       {"daysCategory", categoryOf(days)},
                       {"daysOld", days},
                       {"nuxServerVersion", serverConfig_->nuxServerVersion}});
    return properties;
}

void Amplitude::start(Transfers::iterator transfer) {
    transfer->call = network_->request({.url = transfer->url}, [this, transfer](const auto& reply) {
        if (reply) {
            transfers_.erase(transfer);
            return;
        }
        tweener_->after(transfer->pause.next(), life_, [this, transfer] { start(transfer); });
    });
}

}  // namespace quill

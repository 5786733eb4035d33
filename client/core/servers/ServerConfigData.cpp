/*
 * Takes over the settings that come with an accepted login on the meta server and passes them on:
 * to the rule switches, to the server clock and, by an event, to whoever listens. Answers from
 * other servers are ignored.
 */
#include "client/core/servers/ServerConfigData.h"

#include <algorithm>
#include <limits>

#include "client/controller/OutOfDate.h"
#include "client/core/servers/ServerClock.h"
#include "client/framework/config/AppVersionModel.h"
#include "client/framework/sockets/SocketService.h"
#include "platform/data/Json.h"
#include "platform/data/Numbers.h"
#include "rules/state/outside/RuleSwitches.h"

namespace quill {

INJECTABLE(ServerConfigData)

// These count from the first login on.
ServerConfigData::ServerConfigData() {
    useBlurShrouds = false;
    rewardedVideoMaxStack = 0;
    // NaN equals no number, not even itself, so a plain comparison can't find it.
    videoPackTimeHours = std::numeric_limits<double>::quiet_NaN();
}

void ServerConfigData::postConstruct() {
    socket_->setConfigLoaded(
        life_.guard([this](const platform::Message& message) { onAuthenticated(message); }));
}

void ServerConfigData::onAuthenticated(const platform::Message& message) {
    if (platform::member(*message, "serverName") != ServerName::META_GAME_SERVER) return;
    // Replaces only the wire part of this object; isLoaded and the injected members stay as they
    // are.
    static_cast<wire::Authenticated&>(*this) = wire::read<wire::Authenticated>(*message);
    constexpr std::string_view LOCATIONS[] = {"local", "game", "ai"};
    if (!std::ranges::count(LOCATIONS, aiGameLocation)) aiGameLocation = "game";
    rules_->fixEffectPriority = fixEffectPriority;
    clock_->set(serverTime);
    isLoaded = true;
    // Sent after the rules, the clock and isLoaded are set, so listeners find them up to date.
    send(SERVER_CONFIG_UPDATED);
    const std::string& build = version_->get();
    // An unknown build is not compared. A minimum of 120 stops build 119 but lets 120 pass.
    if (!build.empty() && minAppVersion > platform::toNumber(build)) outOfDate_->requireUpgrade();
}

}  // namespace quill

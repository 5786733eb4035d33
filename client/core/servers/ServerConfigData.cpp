#include "client/core/servers/ServerConfigData.h"

#include <algorithm>

#include "base/ServerLoaded.h"
#include "client/controller/OutOfDate.h"
#include "client/core/servers/ServerClock.h"
#include "client/framework/config/AppVersionModel.h"
#include "client/framework/sockets/SocketService.h"
#include "platform/data/Json.h"
#include "platform/data/Numbers.h"
#include "rules/state/outside/RuleSwitches.h"

namespace quill {

INJECTABLE(ServerConfigData)

namespace {

/// Takes a value from the server's message, or what holds where the message has none.
class Flags {
public:
    explicit Flags(const json::object& message) : message_(message) {}

    void read(const char* key, bool& field, bool absent = false) const {
        const json::value* value = message_.if_contains(key);
        field = value ? isSomething(*value) : absent;
    }
    void read(const char* key, std::int32_t& field, std::int32_t absent = 0) const {
        const json::value* value = message_.if_contains(key);
        field = value ? toWhole(*value) : absent;
    }
    void read(const char* key, double& field, double absent = 0) const {
        const json::value* value = message_.if_contains(key);
        field = value ? toReal(*value) : absent;
    }
    void read(const char* key, std::string& field) const {
        field = toPlainText(platform::member(message_, key));
    }
    void read(const char* key, std::vector<std::string>& field) const {
        field.clear();
        const auto* list = platform::member(message_, key).if_array();
        if (!list) return;
        for (const json::value& item : *list) field.push_back(toPlainText(item));
    }

private:
    const json::object& message_;
};

}  // namespace

void ServerConfigData::postConstruct() {
    socket_->setConfigLoaded(
        life_.guard([this](const platform::Message& message) { onAuthenticated(message); }));
}

void ServerConfigData::onAuthenticated(const platform::Message& message) {
    if (platform::member(*message, "serverName") != ServerName::META_GAME_SERVER) return;
    load(*message);
    clock_->set(toReal(platform::member(*message, "serverTime")));
    isLoaded = true;
    send(SERVER_CONFIG_UPDATED);
    const std::string& build = version_->get();
    if (!build.empty() && minAppVersion > platform::toNumber(build)) outOfDate_->requireUpgrade();
}

void ServerConfigData::load(const json::object& message) {
    const Flags flags(message);
    flags.read("minAppVersion", minAppVersion);
    flags.read("aiGameLocation", aiGameLocation);
    flags.read("cpSilverExchangeRate", cpSilverExchangeRate);
    flags.read("isTournamentEvents", isTournamentEvents);
    flags.read("tournamentModeLevel", tournamentModeLevel);
    flags.read("promptMyCardsLevel", promptMyCardsLevel);
    flags.read("newQuestSilverPrice", newQuestSilverPrice);
    flags.read("showPlayerStars", showPlayerStars);
    flags.read("cleanupOnly", cleanupOnly);
    flags.read("levelUpPacks", levelUpPacks);
    flags.read("noSellIndividualCards", noSellIndividualCards);
    flags.read("communityLink", communityLink);
    flags.read("chatLink", chatLink);
    flags.read("showWatchfaceButton", showWatchfaceButton);
    flags.read("waitForQueue", waitForQueue);
    flags.read("useShards", useShards);
    flags.read("rewardedVideo", rewardedVideo);
    flags.read("rewardedVideoMaxStack", rewardedVideoMaxStack, 1);
    flags.read("videoPackTimeHours", videoPackTimeHours, 4);
    flags.read("rewardedVideoCP", rewardedVideoCP);
    flags.read("rewardedVideoCardCountDisplay", rewardedVideoCardCountDisplay);
    flags.read("unlockTaw", unlockTaw);
    flags.read("adNetworkPriority", adNetworkPriority);
    flags.read("nuxServerVersion", nuxServerVersion, 1);
    flags.read("useBlurShrouds", useBlurShrouds, true);
    flags.read("isTournamentV4", isTournamentV4);
    flags.read("storeFilters", storeFilters);
    flags.read("setsAreOver", setsAreOver);
    flags.read("hideHudRanks", hideHudRanks);
    flags.read("lockPacks", lockPacks);
    flags.read("isDeckRanks", isDeckRanks);
    flags.read("hideCP", hideCP);
    flags.read("hideMoveAndRange", hideMoveAndRange);
    flags.read("rankingLevel", rankingLevel);
    flags.read("enableDruids", enableDruids);
    flags.read("allowAllDefaultDecks", allowAllDefaultDecks);
    flags.read("fixEffectPriority", fixEffectPriority);
    rules_->fixEffectPriority = fixEffectPriority;

    constexpr std::string_view LOCATIONS[] = {"local", "game", "ai"};
    if (!std::ranges::count(LOCATIONS, aiGameLocation)) aiGameLocation = "game";
}

}  // namespace quill

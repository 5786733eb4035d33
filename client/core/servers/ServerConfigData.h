#pragma once

#include <cstdint>
#include <limits>
#include <string>
#include <vector>

#include "base/BusListener.h"
#include "platform/data/JsonFwd.h"

namespace quill {

class AppVersionModel;
class OutOfDate;
struct RuleSwitches;
class ServerClock;
class SocketService;

inline constexpr Event<> SERVER_CONFIG_UPDATED{"serverConfigUpdated"};

/// Switches and numbers that the "meta" server sets for this client, each time it has accepted the
/// login. Until then the values below hold.
class ServerConfigData : public BusListener {
public:
    void postConstruct();

    bool isLoaded = false;

    std::int32_t minAppVersion = 0;       // the lowest build that may still run
    std::string aiGameLocation = "game";  // the server of matches against the computer
    double cpSilverExchangeRate = 0;      // hard currency for a missing card point; 0: no exchange
    bool isTournamentEvents = false;
    std::int32_t tournamentModeLevel = 0;  // 0: five factions unlock tournaments instead
    std::int32_t promptMyCardsLevel = 0;
    std::int32_t newQuestSilverPrice = 0;  // 0: not for sale
    bool showPlayerStars = false;
    bool cleanupOnly = false;  // no hints on how to get a card, and no crafting
    bool levelUpPacks = false;
    bool noSellIndividualCards = false;
    std::string communityLink;
    std::string chatLink;
    bool showWatchfaceButton = false;
    bool waitForQueue = false;
    bool useShards = false;
    bool rewardedVideo = false;
    std::int32_t rewardedVideoMaxStack = 0;
    double videoPackTimeHours = std::numeric_limits<double>::quiet_NaN();
    std::int32_t rewardedVideoCP = 0;
    std::int32_t rewardedVideoCardCountDisplay = 0;
    bool unlockTaw = false;
    std::vector<std::string> adNetworkPriority;
    std::int32_t nuxServerVersion = 1;
    bool useBlurShrouds = false;
    bool isTournamentV4 = false;
    std::vector<std::string> storeFilters;
    bool setsAreOver = false;
    bool hideHudRanks = false;
    std::vector<std::string> lockPacks;  // packs that can't be opened
    bool isDeckRanks = false;
    bool hideCP = false;
    bool hideMoveAndRange = false;
    std::int32_t rankingLevel = 0;  // 0: everybody may play ranked matches
    bool enableDruids = false;
    bool allowAllDefaultDecks = false;
    bool fixEffectPriority = false;  // sorts effects of a kind before their limits apply

private:
    void onAuthenticated(const platform::Message& message);
    void load(const json::object& message);

    Inject<ServerClock> clock_;
    Inject<SocketService> socket_;
    Inject<AppVersionModel> version_;
    Inject<OutOfDate> outOfDate_;
    Inject<RuleSwitches> rules_;
};

}  // namespace quill

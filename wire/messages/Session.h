#pragma once

#include "wire/Record.h"

/// How a session begins and ends, on each of the three socket servers.
namespace wire {

// ---- The login ----

struct LogIn {
    static constexpr const char* ROUTE = "user";
    std::string id;  // the account
    std::string token;
    std::string platform;
    std::string clientVersion;
    std::string clientId;  // this run of the client
    std::optional<std::string> authSource;
};
BOOST_DESCRIBE_STRUCT(LogIn, (), (id, token, platform, clientVersion, clientId, authSource))

/// The "meta" server alone says more, and all of it each time.
struct Authenticated {
    static constexpr const char* ROUTE = "authenticated";

    // ---- Who has logged in ----

    TextOrNull username;
    TextOrNull email;
    Switch hasPw;

    // ---- What holds for this client ----

    double serverTime = 0;                // seconds since 1970
    std::int32_t minAppVersion = 0;       // the lowest build that may still run
    std::string aiGameLocation = "game";  // the server of matches against the computer
    double cpSilverExchangeRate = 0;      // silver for a missing card point; 0: no exchange
    Switch isTournamentEvents;
    std::int32_t tournamentModeLevel = 0;  // 0: five factions unlock tournaments instead
    std::int32_t promptMyCardsLevel = 0;
    std::int32_t newQuestSilverPrice = 0;  // 0: not for sale
    Switch showPlayerStars;
    Switch cleanupOnly;  // no hints on how to get a card, and no crafting
    Switch levelUpPacks;
    Switch noSellIndividualCards;
    std::string communityLink;
    std::string chatLink;
    Switch showWatchfaceButton;
    Switch waitForQueue;
    Switch useShards;
    Switch rewardedVideo;
    std::int32_t rewardedVideoMaxStack = 1;
    double videoPackTimeHours = 4;
    std::int32_t rewardedVideoCP = 0;
    std::int32_t rewardedVideoCardCountDisplay = 0;
    Switch unlockTaw;
    std::vector<std::string> adNetworkPriority;
    std::int32_t nuxServerVersion = 1;
    Switch useBlurShrouds = true;
    Switch isTournamentV4;
    std::vector<std::string> storeFilters;
    Switch setsAreOver;
    Switch hideHudRanks;
    std::vector<std::string> lockPacks;  // packs that can't be opened
    Switch isDeckRanks;
    Switch hideCP;
    Switch hideMoveAndRange;
    std::int32_t rankingLevel = 0;  // 0: everybody may play ranked matches
    Switch enableDruids;
    Switch allowAllDefaultDecks;
    Switch fixEffectPriority;  // sorts effects of a kind before their limits apply
};
BOOST_DESCRIBE_STRUCT(Authenticated, (),
                      (username, email, hasPw, serverTime, minAppVersion, aiGameLocation,
                       cpSilverExchangeRate, isTournamentEvents, tournamentModeLevel,
                       promptMyCardsLevel, newQuestSilverPrice, showPlayerStars, cleanupOnly,
                       levelUpPacks, noSellIndividualCards, communityLink, chatLink,
                       showWatchfaceButton, waitForQueue, useShards, rewardedVideo,
                       rewardedVideoMaxStack, videoPackTimeHours, rewardedVideoCP,
                       rewardedVideoCardCountDisplay, unlockTaw, adNetworkPriority,
                       nuxServerVersion, useBlurShrouds, isTournamentV4, storeFilters, setsAreOver,
                       hideHudRanks, lockPacks, isDeckRanks, hideCP, hideMoveAndRange, rankingLevel,
                       enableDruids, allowAllDefaultDecks, fixEffectPriority))

using BadToken = Bare<"bad_token">;

/// What the client said too early, to be said again after the login.
struct AccessDenied {
    static constexpr const char* ROUTE = "access_denied";
    std::string rawMessage;
};
BOOST_DESCRIBE_STRUCT(AccessDenied, (), (rawMessage))

/// The account is played elsewhere now.
using OtherDevice = Bare<"loggedInOtherDevice">;

struct LogOut {
    static constexpr const char* ROUTE = "userLogout";
    std::string clientId;
};
BOOST_DESCRIBE_STRUCT(LogOut, (), (clientId))

/// Never said by this server.
using ConnectionError = Bare<"connection_error">;

/// The answer to any question, when the server could keep nothing.
using DiskFull = Bare<"diskFull">;

// ---- Its first steps ----

struct GameStartedResult {
    static constexpr const char* ROUTE = "gameStartedResult";
    bool result = false;
};
BOOST_DESCRIBE_STRUCT(GameStartedResult, (), (result))

using GameStarted = Bare<"gameStarted", GameStartedResult>;

struct ClientIdSaved {
    static constexpr const char* ROUTE = "saveClientIdResult";
    TextIfAny error;
};
BOOST_DESCRIBE_STRUCT(ClientIdSaved, (), (error))

struct SaveClientId {
    static constexpr const char* ROUTE = "saveClientId";
    using Answer = ClientIdSaved;
    std::string clientId;  // of the installation
};
BOOST_DESCRIBE_STRUCT(SaveClientId, (), (clientId))

struct ClientIdChecked {
    static constexpr const char* ROUTE = "checkClientIdResult";
    bool valid = false;
};
BOOST_DESCRIBE_STRUCT(ClientIdChecked, (), (valid))

struct CheckClientId {
    static constexpr const char* ROUTE = "checkClientId";
    using Answer = ClientIdChecked;
    std::string clientId;
};
BOOST_DESCRIBE_STRUCT(CheckClientId, (), (clientId))

/// Also without being asked.
struct LatestContent {
    static constexpr const char* ROUTE = "latestCms";
    std::string version;
};
BOOST_DESCRIBE_STRUCT(LatestContent, (), (version))

using GetLatestContent = Bare<"getLatestCms", LatestContent>;

/// Asked over HTTP: for all tables of a version, or for its texts alone.
struct ContentWish {
    std::string version;
    std::string locale;
};
BOOST_DESCRIBE_STRUCT(ContentWish, (), (version, locale))

struct ContentTexts {
    json::value Localization;
    json::value locale;  // of these texts
};
BOOST_DESCRIBE_STRUCT(ContentTexts, (), (Localization, locale))

/// Never said by this server.
using IsPaying = Bare<"updateIsPaying">;

/// The account may play on the test servers. Never said by this server.
using BetaAllowed = Bare<"betaAllowed">;

}  // namespace wire

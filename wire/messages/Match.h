#pragma once

#include "wire/messages/Rewards.h"

/// A match between two clients, as the "game" server leads it. Most messages of a client name no
/// match: they are about the one that it has entered.
namespace wire {

// ---- Loading one ----

struct GetMatch {
    static constexpr const char* ROUTE = "getMatch";
    std::string matchId;
    std::string requestId;
    bool v2Protocol = true;
};
BOOST_DESCRIBE_STRUCT(GetMatch, (), (matchId, requestId, v2Protocol))

/// The answer, without a response when the player has no such match.
struct MatchLoaded {
    static constexpr const char* ROUTE = "matchLoaded";
    std::string matchId;
    std::optional<json::value> response;  // a LoadedMatch, enciphered
};
BOOST_DESCRIBE_STRUCT(MatchLoaded, (), (matchId, response))

/// With the hands and decks of both players.
struct LoadedMatch {
    json::object match;
    json::object matchData;
    // Not before the first turn.
    std::optional<std::int32_t> turnExpiresIn;
    std::optional<json::object> supportContext;
};
BOOST_DESCRIBE_STRUCT(LoadedMatch, (), (match, matchData, turnExpiresIn, supportContext))

/// The client shows the match from now on.
struct EnteredMatch {
    static constexpr const char* ROUTE = "v2EnteredMatchRequest";
    std::string matchId;
};
BOOST_DESCRIBE_STRUCT(EnteredMatch, (), (matchId))

struct ClientHasEntered {
    static constexpr const char* ROUTE = "clientHasEnteredMatch";
    std::string matchId;
};
BOOST_DESCRIBE_STRUCT(ClientHasEntered, (), (matchId))

/// The client's board is no longer right.
struct ForceReload {
    static constexpr const char* ROUTE = "forceReloadMatch";
    std::string matchId;
};
BOOST_DESCRIBE_STRUCT(ForceReload, (), (matchId))

/// The same, after an action that the server has refused.
struct ActionDesync {
    static constexpr const char* ROUTE = "actionDesync";
    std::string matchId;
};
BOOST_DESCRIBE_STRUCT(ActionDesync, (), (matchId))

// ---- Starting hands ----

struct PicksTimer {
    static constexpr const char* ROUTE = "startPicksBeginTimer";
    std::int32_t turnExpiresIn = 0;
    std::string matchId;
};
BOOST_DESCRIBE_STRUCT(PicksTimer, (), (turnExpiresIn, matchId))

struct ReplacePicks {
    static constexpr const char* ROUTE = "replaceStartingPicks";
    /// 1 for each card of the offer that goes back.
    std::optional<std::vector<std::int32_t>> replaceList;
    /// Instead of that: the time is over for both players.
    std::optional<bool> force;
};
BOOST_DESCRIBE_STRUCT(ReplacePicks, (), (replaceList, force))

/// One of the players has chosen.
struct PicksComplete {
    static constexpr const char* ROUTE = "startPicksComplete";
    std::string forUser;
    json::value deck;       // enciphered
    json::value spellHand;  // the opponent's is, too
    std::int32_t handCount = 0;
    std::int32_t deckCount = 0;
    std::optional<std::string> gameState;
    /// With the player's own hand, when the opponent had chosen before: the first five of theirs.
    std::optional<json::object> opponentReady;
    std::optional<std::string> matchId;
};
BOOST_DESCRIBE_STRUCT(PicksComplete, (),
                      (forUser, deck, spellHand, handCount, deckCount, gameState, opponentReady,
                       matchId))

// ---- Turns ----

/// What is left to chance in a turn. The server deals it to both players alike, so nobody draws
/// anything alone.
struct TurnChance {
    std::vector<std::string> randomTargets;    // of the turn that ends
    std::vector<std::string> randomEnemyList;  // of the next turn
    std::vector<std::int32_t> randomCardList;  // places in a hand, from 1
};
BOOST_DESCRIBE_STRUCT(TurnChance, (), (randomTargets, randomEnemyList, randomCardList))

struct GameBegin {
    static constexpr const char* ROUTE = "gameBegin";
    std::int32_t turnExpiresIn = 0;
    std::vector<std::string> randomEnemyList;
    std::vector<std::int32_t> randomCardList;
    std::string matchId;
};
BOOST_DESCRIBE_STRUCT(GameBegin, (), (turnExpiresIn, randomEnemyList, randomCardList, matchId))

struct SyncTimers {
    static constexpr const char* ROUTE = "syncTimers";
    std::int32_t turnExpiresIn = 0;
    std::int32_t turnCount = 0;
    std::string matchId;
};
BOOST_DESCRIBE_STRUCT(SyncTimers, (), (turnExpiresIn, turnCount, matchId))

/// Something that the player has done. The rules name what else stands in it.
struct DoAction {
    static constexpr const char* ROUTE = "v2DoAction";
    std::optional<std::string> type;
    // These three for the end of a turn.
    std::optional<std::string> owner;
    std::optional<bool> fromTimer;
    std::optional<std::string> hash;  // what the board looks like to the client
    std::int32_t turnCount = 0;
    std::int32_t ordinal = 0;  // of the player's actions in this match
    /// When the server has asked for it again.
    std::optional<std::string> backlogRequestId;
};
BOOST_DESCRIBE_STRUCT(DoAction, (),
                      (type, owner, fromTimer, hash, turnCount, ordinal, backlogRequestId))

/// An action as the server tells of it, and keeps it. The rules name what else stands in it; the
/// end of a turn also has the TurnChance.
struct Deed {
    std::string userId;
    std::string owner;
    std::int32_t ordinal = 0;
    std::int32_t turnCount = 0;
    std::optional<bool> rejected;  // nothing came of it
    std::optional<std::string> type;
    std::optional<bool> fromTimer;
    std::optional<std::int32_t> turnExpiresIn;  // the turn that it has begun
    std::optional<std::string> backlogRequestId;
};
BOOST_DESCRIBE_STRUCT(Deed, (),
                      (userId, owner, ordinal, turnCount, rejected, type, fromTimer, turnExpiresIn,
                       backlogRequestId))

/// Goes into the Deed that has begun the turn.
struct TurnTime {
    std::int32_t turnExpiresIn = 0;
};
BOOST_DESCRIBE_STRUCT(TurnTime, (), (turnExpiresIn))

/// What the other player has done.
struct ActionDone {
    static constexpr const char* ROUTE = "v2Action";
    json::value action;  // a Deed
    std::string matchId;
};
BOOST_DESCRIBE_STRUCT(ActionDone, (), (action, matchId))

struct TurnAccepted {
    static constexpr const char* ROUTE = "v2TurnAccepted";
    json::object action;  // a Deed
    std::string matchId;
};
BOOST_DESCRIBE_STRUCT(TurnAccepted, (), (action, matchId))

struct TurnRejected {
    static constexpr const char* ROUTE = "v2TurnRejected";
    std::int32_t turnCount = 0;
    std::int32_t turnExpiresIn = 0;
    bool mustSync = false;  // the boards differ
    std::string matchId;
};
BOOST_DESCRIBE_STRUCT(TurnRejected, (), (turnCount, turnExpiresIn, mustSync, matchId))

/// The client has heard that the opponent's turn is over: their action, once more.
using EndTurnReceived = Bare<"v2EndTurnReceived">;

/// The opponent has taken too long.
struct ForceSwitchTurn {
    static constexpr const char* ROUTE = "v2ForceSwitchTurn";
    bool fullSync = false;
    std::int32_t expectedOrdinal = 0;
};
BOOST_DESCRIBE_STRUCT(ForceSwitchTurn, (), (fullSync, expectedOrdinal))

// ---- What got lost ----

/// Asks a client to say again what its player did, from that number on.
struct GetPreviousActions {
    static constexpr const char* ROUTE = "getPreviousActions";
    std::int32_t fromOrdinal = 0;
    std::string matchId;
};
BOOST_DESCRIBE_STRUCT(GetPreviousActions, (), (fromOrdinal, matchId))

/// Asks the server to tell again what a player did.
struct RequestBacklog {
    static constexpr const char* ROUTE = "v2RequestBacklogActions";
    std::string fromUser;
    std::int32_t fromOrdinal = 0;
};
BOOST_DESCRIBE_STRUCT(RequestBacklog, (), (fromUser, fromOrdinal))

// ---- What the other player sees ----

/// The player touches a card or a piece.
struct InterfaceEvent {
    static constexpr const char* ROUTE = "v2InterfaceEvent";
    std::string type;  // "clickCard", "dismissCard" or "select"
    std::optional<std::int32_t> displayPosition;
    std::optional<TextOrNull> selected;
};
BOOST_DESCRIBE_STRUCT(InterfaceEvent, (), (type, displayPosition, selected))

struct ShowInterfaceEvent {
    static constexpr const char* ROUTE = "v2ShowInterfaceEvent";
    std::string type;
    std::int32_t displayPosition = 0;
    TextOrNull selected;
    std::string matchId;
};
BOOST_DESCRIBE_STRUCT(ShowInterfaceEvent, (), (type, displayPosition, selected, matchId))

struct SendEmote {
    static constexpr const char* ROUTE = "sendRealtimeEmote";
    std::string matchId;
    std::string emoteId;
    TextOrNull instanceId;  // the piece that says it
};
BOOST_DESCRIBE_STRUCT(SendEmote, (), (matchId, emoteId, instanceId))

struct EnemyEmote {
    static constexpr const char* ROUTE = "enemyEmote";
    std::string from;
    std::string emoteId;
    TextOrNull instanceId;
    std::string matchId;
};
BOOST_DESCRIBE_STRUCT(EnemyEmote, (), (from, emoteId, instanceId, matchId))

// ---- The end ----

/// What a player has learned, and their level before and after it.
struct GainedExperience {
    std::int64_t amount = 0;
    std::int64_t startLevel = 0;
    std::int64_t startExp = 0;
    std::int64_t startMaxExp = 0;  // which leads to the next level
    std::int64_t endLevel = 0;
    std::int64_t endExp = 0;
    std::int64_t endMaxExp = 0;
};
BOOST_DESCRIBE_STRUCT(GainedExperience, (),
                      (amount, startLevel, startExp, startMaxExp, endLevel, endExp, endMaxExp))

/// What the match has brought, or an error.
struct MatchRedeemed {
    static constexpr const char* ROUTE = "redeemMatchResult";
    std::string matchId;
    std::string scenario;
    bool victory = false;
    bool isTie = false;
    bool isDeserted = false;  // one of the two has stayed away
    std::optional<GainedExperience> expData;
    std::optional<RankedResults> rankedData;
    TextIfAny error;
};
BOOST_DESCRIBE_STRUCT(MatchRedeemed, (),
                      (matchId, scenario, victory, isTie, isDeserted, expData, rankedData, error))

struct RedeemMatch {
    static constexpr const char* ROUTE = "redeemCompleteMatch";
    using Answer = MatchRedeemed;
    std::string matchId;
};
BOOST_DESCRIBE_STRUCT(RedeemMatch, (), (matchId))

/// The client shall ask for it. Never said by this server.
using DoCompleteMatch = Bare<"doCompleteMatch">;

}  // namespace wire

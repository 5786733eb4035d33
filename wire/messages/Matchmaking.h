#pragma once

#include "wire/Record.h"

/// How players come to a match. The "game" server brings them together.
namespace wire {

// ---- Waiting for somebody ----

/// Says it on each new connection.
struct UpdateStatus {
    static constexpr const char* ROUTE = "updateStatus";
    bool queue = false;    // the player is in one
    bool waiting = false;  // a match waits for the player
};
BOOST_DESCRIBE_STRUCT(UpdateStatus, (), (queue, waiting))

struct EnterQueue {
    static constexpr const char* ROUTE = "enterQueue";
    std::string deck;
    bool isRanked = false;
    bool isSealed = false;
    std::string attemptId;
    bool v2Protocol = true;
};
BOOST_DESCRIBE_STRUCT(EnterQueue, (), (deck, isRanked, isSealed, attemptId, v2Protocol))

struct LeaveQueue {
    static constexpr const char* ROUTE = "leaveQueue";
    std::optional<std::string> wishId;  // of a match against the computer
};
BOOST_DESCRIBE_STRUCT(LeaveQueue, (), (wishId))

struct EnteredQueue {
    static constexpr const char* ROUTE = "enteredMatchQueue";
    std::string attemptId;
    std::optional<std::int32_t> averageTime;  // seconds until a match begins
    std::optional<std::string> type;          // "practice" and "scenario" are no queues
};
BOOST_DESCRIBE_STRUCT(EnteredQueue, (), (attemptId, averageTime, type))

struct EnterQueueFailed {
    static constexpr const char* ROUTE = "enterQueueFailed";
    std::optional<std::string> attemptId;
    std::optional<std::string> errorCode;  // "noEvent", "noScenario" or "invalidDeck,<its id>"
    /// "opponentBusy", "opponentAway", "opponentDeclined" or "challengeOver".
    std::optional<std::string> reason;
};
BOOST_DESCRIBE_STRUCT(EnterQueueFailed, (), (attemptId, errorCode, reason))

// ---- Friends ----

struct RequestMatch {
    static constexpr const char* ROUTE = "v2RequestMatch";
    std::string deck;
    std::string opponent;
    std::string name;  // of the player
    TextOrNull gameMode;
    std::string attemptId;
    bool isAnswer = false;  // to a challenge: only that match is meant
};
BOOST_DESCRIBE_STRUCT(RequestMatch, (), (deck, opponent, name, gameMode, attemptId, isAnswer))

struct MatchRequested {
    static constexpr const char* ROUTE = "receivedMatchRequest";
    std::string fromUser;
    std::string name;
    std::string gameMode;
};
BOOST_DESCRIBE_STRUCT(MatchRequested, (), (fromUser, name, gameMode))

/// The challenge was withdrawn, or has led to something.
struct MatchRequestOver {
    static constexpr const char* ROUTE = "matchRequestOver";
    std::string fromUser;
};
BOOST_DESCRIBE_STRUCT(MatchRequestOver, (), (fromUser))

struct DeclineRequest {
    static constexpr const char* ROUTE = "declineRequest";
    std::string requestFrom;
};
BOOST_DESCRIBE_STRUCT(DeclineRequest, (), (requestFrom))

struct RequestDeclined {
    static constexpr const char* ROUTE = "matchRequestDeclined";
    std::optional<std::string> attemptId;
};
BOOST_DESCRIBE_STRUCT(RequestDeclined, (), (attemptId))

// ---- A match is made ----

struct MatchMade {
    static constexpr const char* ROUTE = "matchmakingMessage";
    std::string matchId;  // "declined" in its place
    std::string serverId;
    json::object match;
};
BOOST_DESCRIBE_STRUCT(MatchMade, (), (matchId, serverId, match))

// The same in other words, which this server never uses.
struct QueueComplete {
    static constexpr const char* ROUTE = "queueComplete";
    std::string matchId;
};
BOOST_DESCRIBE_STRUCT(QueueComplete, (), (matchId))
using EnterNewMatch = Bare<"enterNewMatch">;

// ---- Against the computer ----

struct PracticeMatch {
    static constexpr const char* ROUTE = "practiceMatch";
    using Answer = MatchMade;  // or EnterQueueFailed
    std::string deck;
    std::string practiceOpponent;  // a faction
    std::string wishId = {};       // by which it can be taken back
};
BOOST_DESCRIBE_STRUCT(PracticeMatch, (), (deck, practiceOpponent, wishId))

struct ScenarioMatch {
    static constexpr const char* ROUTE = "scenarioMatch";
    using Answer = MatchMade;
    TextOrNull deck;
    std::string scenario;
    std::string wishId = {};
};
BOOST_DESCRIBE_STRUCT(ScenarioMatch, (), (deck, scenario, wishId))

}  // namespace wire

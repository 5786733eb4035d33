#pragma once

#include <cstdint>
#include <optional>
#include <set>
#include <string>

#include "client/controller/BusDispatcher.h"
#include "platform/data/JsonFwd.h"
#include "wire/messages/Matchmaking.h"

namespace platform {
class Clock;
}

namespace quill {

class AnalyticsController;
class DialogPopupController;
class GenericIdService;
class MatchListModel;
class RealtimeQueueManager;
class ResumeMatch;
class ServerConfigData;
class SocketMetaGameRequestManager;
class SocketService;
class User;
class UserRankModel;
struct MetaQuestion;

/// A match as a player asks for it.
struct MatchRequest {
    std::string deck;
    std::string opponent;  // MatchModel::MATCHMAKING, or a user id
    bool isRanked = false;
    bool isSealed = false;
    std::string gameMode;   // among friends
    bool isAnswer = false;  // to a challenge
};

/// Asks the server for matches, and goes to those that it has made.
class StartRealTimeMatch : public BusDispatcher {
public:
    /// The opponent of who plays against the computer.
    static constexpr const char* AI = "ai";
    /// In place of the cards of a sealed deck, which only the server knows.
    static constexpr const char* SEALED_DECK = "__sealed_live";

    void postConstruct();

    /// Against another player.
    void execute(const MatchRequest& request);
    void practiceMode(const std::string& deck, const std::string& faction);
    /// Some lessons need no deck.
    void startScenario(const std::string& deck, const std::string& scenario);
    /// Gives up waiting.
    void cancel();

    /// Whether a match against the computer was asked for and the server has yet to answer.
    bool isAsking() const { return !wishId_.empty(); }
    /// Whether the player has challenged that one, who has yet to answer.
    bool isAwaiting(const std::string& user) const;
    /// Of the match that was asked for last.
    const std::string& opponent() const { return opponent_; }
    std::int32_t timeInQueue() const;  // seconds

private:
    void begin(const MatchRequest& request);
    void leaveOldQueue();
    /// For a match against the computer.
    template <class Wish>
    void ask(Wish wish);
    Chain<> hear(MetaQuestion question);
    void onAnswered();
    void takeBack(const std::string& wishId);
    /// Returns the id of this attempt.
    std::string join();
    void rejoin(const wire::UpdateStatus& status);
    void stopWaiting();
    void forget();

    void onQueueComplete(const wire::QueueComplete& message);
    void onMatchmaking(const wire::MatchMade& made);
    void onNewMatch(const platform::Message& message);
    void onRefused(const wire::EnterQueueFailed& message);
    void finish(const std::string& matchId, const std::string& serverName);
    void trackResult(bool success, bool cancelled, std::int32_t seconds);

    Inject<AnalyticsController> analytics_;
    Inject<DialogPopupController> dialogs_;
    Inject<GenericIdService> ids_;
    Inject<MatchListModel> list_;
    Inject<UserRankModel> rank_;
    Inject<RealtimeQueueManager> queue_;
    Inject<ResumeMatch> resume_;
    Inject<ServerConfigData> serverConfig_;
    Inject<SocketMetaGameRequestManager> requests_;
    Inject<SocketService> socket_;
    Inject<User> user_;
    Inject<platform::Clock> clock_;
    MatchRequest request_;  // the last one
    std::string opponent_;
    std::string wishId_;       // of the match against the computer that was asked for
    platform::Lifetime wish_;  // until the server has answered
    std::set<std::string> takenBack_;
    std::optional<double> start_;  // when the player began to wait; in seconds
};

}  // namespace quill

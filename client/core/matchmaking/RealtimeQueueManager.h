#pragma once

#include <memory>
#include <string>

#include "client/controller/BusDispatcher.h"
#include "wire/messages/Matchmaking.h"

namespace quill {

class DialogPopupController;
class ServerConfigData;
class SocketService;
class UserDecksModel;
class UserFriendsModel;
class View;
class WindowController;

/// For whom a player can wait.
enum class MatchQueue { NONE, FRIEND, RANKED, SEALED, CASUAL };

/// The player's place in the queue for a live match: asked for, confirmed, refused or left. While
/// the server hasn't answered, the screen is locked.
class RealtimeQueueManager : public BusDispatcher {
public:
    void postConstruct();

    /// The player has asked for a place, or has challenged somebody.
    void start(MatchQueue queue, const std::string& attemptId, const std::string& opponent);
    /// The place was asked for once more, since the server had lost it.
    void reconnect(const std::string& attemptId);
    /// Ends the wait and says so.
    void cancel();
    /// Ends it without a word.
    void end();

    /// Whether the server has yet to answer.
    bool isAsking() const { return pending_ != MatchQueue::NONE; }
    bool isWaiting() const { return isInQueue() || isAsking(); }
    /// Whether a window shows the wait, so that the screens needn't.
    bool hasWindow() const;
    // A place that isn't confirmed yet doesn't count.
    bool isInQueue() const { return current_ != MatchQueue::NONE; }
    bool isInFriendChallenge() const { return current_ == MatchQueue::FRIEND; }
    bool isInRankedQueue() const { return current_ == MatchQueue::RANKED; }
    bool isInSealedQueue() const { return current_ == MatchQueue::SEALED; }
    bool isInCasualRandomQueue() const { return current_ == MatchQueue::CASUAL; }

private:
    void onEntered(const wire::EnteredQueue& message);
    void onRefused(const wire::EnterQueueFailed& message);
    void onDeclined(const wire::RequestDeclined& message);
    void onChallenged(const wire::MatchRequested& challenge);
    void onTimeout();

    bool isOfOtherAttempt(const auto& message) const;
    void showQueue(std::int32_t averageTime);
    void endRequest();
    void leave();

    Inject<DialogPopupController> dialogs_;
    Inject<ServerConfigData> serverConfig_;
    Inject<SocketService> socket_;
    Inject<UserDecksModel> decks_;
    Inject<UserFriendsModel> friends_;
    Inject<WindowController> windows_;
    MatchQueue current_ = MatchQueue::NONE;  // confirmed by the server
    MatchQueue pending_ = MatchQueue::NONE;  // asked for
    std::string attemptId_;                  // of what is to be confirmed
    std::string opponent_;                   // as it was asked for last
    std::weak_ptr<View> refusal_;            // says why they don't play
    bool isReconnect_ = false;
};

}  // namespace quill

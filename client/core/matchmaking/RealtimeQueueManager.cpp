/*
 * Follows a request for a live match from the asking to the answer. start records it in pending_,
 * onEntered turns it into current_, and a refusal clears both. attemptId_ ties the answers to the
 * request, so that a late one for an earlier attempt changes nothing. endRequest forgets only the
 * request, while leave gives up the place as well. Nothing here writes to the socket; giving up is
 * announced on the bus with CANCEL_WAITING.
 */
#include "client/core/matchmaking/RealtimeQueueManager.h"

#include <algorithm>

#include "client/controller/DialogPopupController.h"
#include "client/controller/View.h"
#include "client/controller/WindowController.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/core/friends/UserFriendsModel.h"
#include "client/core/matchmaking/StartMatchEvent.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/framework/sockets/SocketService.h"
#include "rules/state/match/RealtimeEvent.h"

namespace quill {

INJECTABLE(RealtimeQueueManager)

namespace {

constexpr double PATIENCE = 12;  // seconds

/// Why there is no match, as the server says it, and the texts that tell the player.
constexpr struct {
    // Compared with the start of the error code or with the whole reason.
    std::string_view why;
    const char* text;
} REFUSALS[] = {
    {"invalidDeck", "dialog.liveMatch.invalidDeck"},
    {"opponentBusy", "dialog.liveMatch.queueFailed.opponentBusy"},
    {"opponentAway", "dialog.liveMatch.queueFailed.opponentAway"},
    {"opponentDeclined", "dialog.liveMatch.queueFailed.opponentDeclined"},
    {"challengeOver", "dialog.liveMatch.queueFailed.challengeOver"},
    {"noEvent", "tournament.eventOver"},
    {"", "dialog.liveMatch.queueFailed"},
};

}  // namespace

void RealtimeQueueManager::postConstruct() {
    socket_->addListener(life_, this, &RealtimeQueueManager::onEntered);
    socket_->addListener(life_, this, &RealtimeQueueManager::onRefused);
    socket_->addListener(life_, this, &RealtimeQueueManager::onDeclined);
    socket_->addListener(life_, this, &RealtimeQueueManager::onChallenged);
}

void RealtimeQueueManager::start(MatchQueue queue, const std::string& attemptId,
                                 const std::string& opponent) {
    beginLoadingForThis();
    opponent_ = opponent;
    attemptId_ = attemptId;
    isReconnect_ = false;
    // Set before the update goes out, so that its listeners already find isAsking() true. current_
    // waits for the server's answer.
    pending_ = queue;
    send(RealtimeEvent::QUEUE_UPDATE);
    restart(PATIENCE, &RealtimeQueueManager::onTimeout);
}

// pending_ and current_ stay as they are, and the flag makes onEntered keep them so: a place that
// was confirmed before needs no second window.
void RealtimeQueueManager::reconnect(const std::string& attemptId) {
    attemptId_ = attemptId;
    isReconnect_ = true;
    restart(PATIENCE, &RealtimeQueueManager::onTimeout);
}

void RealtimeQueueManager::onEntered(const wire::EnteredQueue& message) {
    // A place for somebody who doesn't wait any more.
    if (!message.attemptId.empty() && !isWaiting()) return send(StartMatchEvent::CANCEL_WAITING);
    if (message.attemptId != attemptId_) return;
    if (!isReconnect_) {
        const bool isQueue = message.type != "practice" && message.type != "scenario";
        if (isQueue) showQueue(message.averageTime.value_or(0));
        current_ = pending_;
    }
    // This has to come after showQueue and the copy to current_, which both read pending_. The
    // update follows last, so that its listeners see the finished state.
    endRequest();
    send(RealtimeEvent::QUEUE_UPDATE);
}

bool RealtimeQueueManager::hasWindow() const { return serverConfig_->waitForQueue; }

void RealtimeQueueManager::showQueue(std::int32_t averageTime) {
    if (hasWindow()) {
        const auto data = std::make_shared<DataMap>();
        data->set("averageTime", averageTime);
        windows_->showWindow(Windows::QUEUE, data);
        return;
    }
    const std::string key =
        pending_ == MatchQueue::FRIEND ? "realtime.challenge" : "realtime.enteredQueue";
    dialogs_->basicWithTitle(localeText(key + ".title"), localeText(key + ".body"));
}

// A message without an id is taken to belong to the present attempt. While "a1" is awaited, "a2"
// is foreign but a missing id isn't.
bool RealtimeQueueManager::isOfOtherAttempt(const auto& message) const {
    const std::string attemptId = message.attemptId.value_or("");
    return !attemptId.empty() && attemptId != attemptId_;
}

void RealtimeQueueManager::onRefused(const wire::EnterQueueFailed& message) {
    if (isOfOtherAttempt(message)) return;
    const std::string error = message.errorCode.value_or("");
    // The first row that fits wins and the result is used without a check for the end, so the
    // general text must stay last and fit whatever else arrives.
    const auto* const refusal = std::ranges::find_if(REFUSALS, [&](const auto& each) {
        return error.starts_with(each.why) || message.reason == each.why;
    });
    const FriendPtr challenged = friends_->get(opponent_);
    refusal_ = dialogs_->basic(localeText(refusal->text, {challenged ? challenged->name : ""}));
    // A code may carry a deck's id behind a comma, which is why only its start is compared above.
    // "invalidDeck,d42" picks the invalidDeck text and removes the deck "d42".
    if (const auto comma = error.find(','); comma != error.npos) {
        decks_->remove(error.substr(comma + 1));
    }
    leave();
}

void RealtimeQueueManager::onDeclined(const wire::RequestDeclined& message) {
    if (isOfOtherAttempt(message)) return;
    refusal_ = dialogs_->basic(localeText("dialog.liveMatch.declined"));
    end();
}

/// Whoever was away, busy or unwilling is none of that any more.
void RealtimeQueueManager::onChallenged(const wire::MatchRequested& challenge) {
    // The view may be gone, or may still exist without being on display. hideWindow closes by
    // kind, so without this check it could hit some other alert.
    const auto refusal = refusal_.lock();
    const bool isShown = refusal && refusal->parent();
    if (isShown && challenge.fromUser == opponent_) windows_->hideWindow(Windows::ALERT_DIALOG);
}

void RealtimeQueueManager::onTimeout() {
    if (!isWaiting()) return;
    // The server may have heard of the wish all the same: nobody is to be called to a match that
    // they have given up.
    send(StartMatchEvent::CANCEL_WAITING);
    dialogs_->basicWithTitle(localeText("common.connectionError.title"),
                             localeText("realtime.matchFailed"));
}

void RealtimeQueueManager::cancel() {
    if (!isWaiting()) return;
    leave();
    dialogs_->basic(localeText("realtime.leftQueue.body"));
}

void RealtimeQueueManager::end() {
    if (isWaiting()) leave();
}

// opponent_ is kept on purpose: onChallenged compares it with the challenger after the request has
// ended. With the id cleared, an answer that still bears the old one counts as foreign.
void RealtimeQueueManager::endRequest() {
    endLoadingForThis();
    attemptId_.clear();
    pending_ = MatchQueue::NONE;
    isReconnect_ = false;
    // The base class has to be named, because this class's own cancel() hides the one that stops a
    // timer.
    BusDispatcher::cancel(&RealtimeQueueManager::onTimeout);
}

void RealtimeQueueManager::leave() {
    endRequest();
    // Cleared before the update, so that listeners asking isWaiting() get false.
    current_ = MatchQueue::NONE;
    send(RealtimeEvent::QUEUE_UPDATE);
    windows_->hideWindow(Windows::QUEUE);
}

}  // namespace quill

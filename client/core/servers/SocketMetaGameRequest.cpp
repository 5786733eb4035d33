/*
 * Puts one question to a server, repeats it when a try fails, and tells the waiting callbacks how
 * it ended. request sets up the listeners and sends the first try; answers, timeouts and failures
 * then lead to endTry, which may send again, or to complete, which closes the request. Once
 * isOpen_ is false, late answers and reports have no effect. The object must be owned by a
 * shared_ptr, as complete relies on shared_from_this.
 */
#include "client/core/servers/SocketMetaGameRequest.h"

#include <utility>

#include "client/controller/DialogPopupController.h"
#include "client/controller/StateController.h"
#include "client/core/account/User.h"
#include "client/framework/identity/UserEvent.h"
#include "client/framework/sockets/SocketEvent.h"
#include "platform/data/Random.h"
#include "wire/messages/Session.h"

namespace quill {

INJECTABLE(SocketMetaGameRequest)

namespace {

// The first try is not counted: with 3 repeats the question goes out up to four times, and the end
// of the fourth try is final.
constexpr int MOST_REPEATS = 3;

}  // namespace

void SocketMetaGameRequest::request(MetaQuestion question, MetaCallback callback) {
    question_ = std::move(question);
    // Not even another run of this client may come upon it again.
    if (question_.options.id.empty()) question_.options.id = platform::secretText(16);
    callbacks_.push_back(std::move(callback));
    isOpen_ = true;
    listen(SocketEvent::AUTH_FAIL, &SocketMetaGameRequest::onAuthFail);
    // What somebody has asked for is of no use to the next account.
    for (const auto& end : {SocketEvent::GIVE_UP, UserEvent::CHANGED}) {
        listen(end, &SocketMetaGameRequest::giveUp);
    }
    socket_->addListener(wire::DiskFull::ROUTE, life_, this, &SocketMetaGameRequest::onDiskFull);
    // Without an answer route the request hears no answer itself, and success() or failure() must
    // report it.
    if (!question_.answerRoute.empty()) {
        socket_->addListener(question_.answerRoute, life_, this, &SocketMetaGameRequest::onAnswer);
    }
    if (question_.options.isShared) states_->startPersistentLoad(question_.route);
    sendTry();
}

void SocketMetaGameRequest::join(MetaCallback callback, bool isInBackground) {
    callbacks_.push_back(std::move(callback));
    // Stays in the background only while everybody who waits agrees: true joined by false gives
    // false, and no later caller turns it back.
    question_.options.background &= isInBackground;
}

void SocketMetaGameRequest::sendTry() {
    restart(question_.options.timeout, &SocketMetaGameRequest::onTimeout);
    // A fresh copy for each try, under the same id, so a late answer to the first try can still
    // settle the request during the second.
    const auto message = std::make_shared<json::object>(question_.data);
    (*message)["requestId"] = question_.options.id;
    socket_->send(question_.options.serverName, question_.route, message);
}

void SocketMetaGameRequest::success() {
    if (isOpen_) complete(true);
}

void SocketMetaGameRequest::failure() {
    // Ends only the present try; the question may go out again.
    if (isOpen_) endTry(false);
}

void SocketMetaGameRequest::drop() {
    isOpen_ = false;
    life_.renew();
    // The callbacks are destroyed uncalled when this method ends, and the member is already empty
    // by then.
    const auto dropped = std::exchange(callbacks_, {});
}

void SocketMetaGameRequest::onAnswer(const platform::Message& message) {
    const Received heard(message);
    if (!isOpen_ || isOthers(heard)) return;
    isSilent_ = false;
    const Judgement judgement = question_.judge ? question_.judge(heard) : Judgement::RIGHT;
    if (judgement == Judgement::WRONG) endTry(false);
    // A judgement that is neither right nor wrong leaves the try running, and its timeout with it.
    if (judgement != Judgement::RIGHT) return;
    // Stored before complete, so the answer is in place when the callbacks run.
    answer_ = heard;
    complete(true);
}

bool SocketMetaGameRequest::isOthers(const Received& answer) const {
    // An answer without an id counts as our own.
    return answer.has("requestId") && answer.text("requestId") != question_.options.id;
}

void SocketMetaGameRequest::onDiskFull(const platform::Message& message) {
    if (!isOpen_ || isOthers(Received(message))) return;
    // A full disk is final: no further try is made.
    states_->persistentRequestFail(question_.route);
    if (!question_.options.background) dialogs_->diskFull();
    complete(false);
}

void SocketMetaGameRequest::onAuthFail() {
    question_.options.isShared ? failForGood() : complete(false);
}

void SocketMetaGameRequest::endTry(bool timedOut) {
    const SocketRequestOptions& options = question_.options;
    if (options.noRetry) return complete(false);
    const bool isLast = ++repeats_ > MOST_REPEATS;
    // A shared request reports each timeout, any other only the last one.
    if (timedOut && (isLast || options.isShared)) send(SocketEvent::DATA_TIMEOUT_ONE_TRY);
    // What still waits to be sent must not go out together with the next try.
    socket_->removeBacklog(options.serverName, question_.route);
    isLast ? failForGood() : sendTry();
}

void SocketMetaGameRequest::failForGood() {
    const SocketRequestOptions& options = question_.options;
    states_->persistentRequestFail(question_.route);
    const bool isQuiet = options.background || options.looksAgain;
    // A shared request also stays quiet when no user is logged in.
    if (!isQuiet && (!options.isShared || user_->hasId())) dialogs_->connectionError();
    complete(false);
}

void SocketMetaGameRequest::complete(bool success) {
    // Keeps this object alive to the end of the method, even if a callback lets go of its last
    // owner.
    const auto self = shared_from_this();
    isOpen_ = false;
    life_.renew();
    // Nobody shall pay later for what they have given up.
    socket_->removeBacklog(question_.options.serverName, question_.route);
    // The list is taken out first, so each callback runs once, and one that comes back here
    // doesn't disturb the loop.
    for (const auto& callback : std::exchange(callbacks_, {})) {
        if (callback) callback(success);
    }
    if (success || !question_.options.isShared) return;
    send(SocketEvent::DATA_TIMEOUT_ONE_TRY);
    send(SocketEvent::DATA_FAILURE);
}

}  // namespace quill

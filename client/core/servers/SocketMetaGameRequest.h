#pragma once

#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "base/BusListener.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"

namespace quill {

class DialogPopupController;
class StateController;
class User;

/// One question over a socket, from its first sending to its one answer. All tries carry the same
/// "requestId", by which the server tells a repeat from a second question.
class SocketMetaGameRequest : public BusListener,
                              public std::enable_shared_from_this<SocketMetaGameRequest> {
public:
    void request(MetaQuestion question, MetaCallback callback);
    /// Somebody else waits for the same answer.
    void join(MetaCallback callback, bool isInBackground);
    // Both do nothing once the request is complete.
    void success();
    void failure();
    /// Ends it without a word to anybody, since the client ends.
    void drop();

    bool isOpen() const { return isOpen_; }
    const MetaQuestion& question() const { return question_; }
    /// None when nothing right has come.
    const std::optional<Received>& answer() const { return answer_; }
    /// Whether the server has said nothing at all.
    bool isSilent() const { return isSilent_; }

private:
    void sendTry();
    void onAnswer(const platform::Message& message);
    void onDiskFull(const platform::Message& message);
    void onTimeout() { endTry(true); }
    void onAuthFail();
    void giveUp() { complete(false); }
    /// Whether the message answers another request, as far as it says which.
    bool isOthers(const Received& answer) const;
    /// Tries again, unless that was the last time.
    void endTry(bool timedOut);
    /// The player hears of it, unless the question was asked in the background.
    void failForGood();
    void complete(bool success);

    Inject<SocketService> socket_;
    Inject<DialogPopupController> dialogs_;
    Inject<StateController> states_;
    Inject<User> user_;
    MetaQuestion question_;
    std::vector<MetaCallback> callbacks_;
    std::optional<Received> answer_;
    int repeats_ = 0;
    bool isOpen_ = false;
    bool isSilent_ = true;
};

}  // namespace quill

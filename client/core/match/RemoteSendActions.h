#pragma once

#include <vector>

#include "client/core/match/MatchTalk.h"
#include "rules/state/actions/IAction.h"

namespace quill {

class GenericIdService;
struct ObjectifyActions;

/// Tells the server what the player here does, in numbered messages, and says again what got lost.
class RemoteSendActions : public MatchTalk {
public:
    void postConstruct();
    /// `hash` says what the board looks like here.
    void sendEndTurn(bool fromTimer, const std::string& hash);
    /// The server has refused the last message: its number is free again.
    void removeMostRecent();

private:
    struct Sent {
        platform::Message message;
        Action action;  // null for the end of a turn
    };

    void actionDone(const Action& action);
    bool isForServer(const IAction& action) const;
    void submit(json::object message, const Action& action);
    void resend(const platform::Message& request);
    void onDesync(const platform::Message& message);
    void reset() { backlog_.clear(); }

    Inject<GenericIdService> ids_;
    std::vector<Sent> backlog_;  // of this match, by number
};

}  // namespace quill

#pragma once

#include <vector>

#include "client/core/match/MatchTalk.h"
#include "rules/state/actions/IAction.h"

namespace quill {

class GenericIdService;

/// Tells the server what the player here does, in numbered messages, and says again what got lost.
class RemoteSendActions : public MatchTalk {
public:
    void postConstruct();
    /// `hash` says what the board looks like here.
    void sendEndTurn(bool fromTimer, const std::string& hash);
    /// The server has refused the last message: its number is free again.
    void removeMostRecent();
    /// It may have got lost with its line.
    void repeatMostRecent();

private:
    struct Sent {
        wire::DoAction deed;
        platform::Message message;
        Action action;  // null for the end of a turn
    };

    void actionDone(const Action& action);
    bool isForServer(const IAction& action) const;
    void submit(wire::DoAction deed, const Action& action);
    void resend(const wire::GetPreviousActions& request);
    void onDesync(const wire::ActionDesync& message);
    void reset() { backlog_.clear(); }

    Inject<GenericIdService> ids_;
    std::vector<Sent> backlog_;  // of this match, by number
};

}  // namespace quill

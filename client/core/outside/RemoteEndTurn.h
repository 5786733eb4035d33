#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "client/core/match/MatchTalk.h"
#include "rules/state/outside/EndTurnExchange.h"
#include "wire/messages/Matchmaking.h"

namespace platform {
class Clock;
}

namespace quill {

class RealtimeTurnTimer;
class RemoteActionDisplay;
class RemoteSendActions;
class SubmitTurn;
struct ResyncStatusModel;

/// Asks the server whether the turn of the player here may end, and lets a turn end whose time is
/// over.
class RemoteEndTurn : public MatchTalk, public EndTurnExchange {
public:
    void postConstruct();
    void ask(const std::shared_ptr<EndTurnAction>& action,
             const std::function<void(bool isAccepted)>& answer) override;

private:
    void onAccepted(const wire::TurnAccepted& message);
    void onRejected(const wire::TurnRejected& message);
    bool isVerdict(const auto& message, std::int32_t turn) const;
    void onSilence();
    void onNewLine(const wire::UpdateStatus& status);
    void onReloaded();
    void finish(bool isAccepted);
    void reset() { finish(false); }
    void onTimeExpired();

    Inject<platform::Clock> clock_;
    Inject<RealtimeTurnTimer> timer_;
    Inject<RemoteActionDisplay> display_;
    Inject<RemoteSendActions> sender_;
    Inject<ResyncStatusModel> resync_;
    Inject<SubmitTurn> turn_;
    std::function<void(bool)> answer_;  // none while nothing was asked
    /// An end of turn of which the server has said nothing yet.
    struct Wish {
        std::string match;
        std::int32_t turn = 0;
        std::int32_t ordinal = 0;
        bool fromTimer = false;
        bool isRepeated = false;
    };
    std::optional<Wish> unheard_;
    bool isRepeating_ = false;
    double nextExpiry_ = 0;  // seconds since the start
};

}  // namespace quill

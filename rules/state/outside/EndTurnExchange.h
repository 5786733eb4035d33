#pragma once

#include <functional>
#include <memory>

namespace quill {

class EndTurnAction;

/// Who decides whether the turn of the player here may end: the server of a live match. Where there
/// is none, it may.
class EndTurnExchange {
public:
    virtual ~EndTurnExchange() = default;

    /// Answers once, when the turn can pass or when it stays with the player.
    virtual void ask(const std::shared_ptr<EndTurnAction>& /*action*/,
                     const std::function<void(bool isAccepted)>& answer) {
        answer(true);
    }
};

}  // namespace quill

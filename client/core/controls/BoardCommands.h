#pragma once

#include <variant>
#include <vector>

#include "base/BusListener.h"
#include "rules/state/actions/IAction.h"
#include "rules/state/actions/Refusal.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class NuxRestrict;
class SayRefusal;
class SoundSystem;

/// An order that the rules don't allow.
struct RefusedOrder {
    Refusal refusal;
    Piece actor;
    Piece target;
};

/// What a touch on the board brings about, step by step: news, an order, a word to the player.
using BoardCommands = std::vector<std::variant<const Event<>*, Action, RefusedOrder>>;

bool holdsAction(const BoardCommands& commands);

/// Does what touches on the board mean.
class RunBoardCommands : public BusListener {
public:
    /// Whether one of them was an order.
    bool execute(const BoardCommands& commands);

private:
    void queue(const Action& action);

    Inject<NuxRestrict> lesson_;
    Inject<SayRefusal> say_;
    Inject<SoundSystem> sound_;
};

}  // namespace quill

#pragma once

#include <variant>
#include <vector>

#include "base/BusListener.h"
#include "rules/play/show/PlayerGameControlsEvent.h"
#include "rules/state/actions/IAction.h"

namespace quill {

class SoundSystem;

/// What a touch on the board brings about, step by step: news, an order, a word to the player.
using BoardCommands = std::vector<std::variant<const Event<>*, Action, GameError>>;

bool holdsAction(const BoardCommands& commands);

/// Does what touches on the board mean.
class RunBoardCommands : public BusListener {
public:
    void execute(const BoardCommands& commands);

private:
    void queue(const Action& action);

    Inject<SoundSystem> sound_;
};

}  // namespace quill

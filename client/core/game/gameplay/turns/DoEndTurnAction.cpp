/*
 * Throws from the call itself: execute contains no co_await or co_return, so it is no coroutine.
 */
#include "core/game/gameplay/turns/DoEndTurnAction.h"

#include <stdexcept>

namespace client {

INJECTABLE(DoEndTurnAction)

Chain<ActionEnd> DoEndTurnAction::execute(std::shared_ptr<EndTurnAction>) {
    throw std::logic_error("not built yet: DoEndTurnAction::execute");
}

}  // namespace client

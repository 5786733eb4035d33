/*
 * Reads an end of turn: the common action data first, then the fromTimer flag.
 */
#include "core/game/gameplay/actions/TurnActions.h"

#include "platform/data/Json.h"

namespace client {

void EndTurnAction::load(const json::object& data) {
    IAction::load(data);
    fromTimer = toFlag(platform::member(data, "fromTimer"));
}

}  // namespace client

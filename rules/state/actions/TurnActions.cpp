/*
 * Reads whether the timer ended the turn, after the base action's own data.
 */
#include "rules/state/actions/TurnActions.h"

#include "platform/data/Json.h"

namespace quill {

void EndTurnAction::load(const json::object& data) {
    IAction::load(data);
    fromTimer = toFlag(platform::member(data, "fromTimer"));
}

}  // namespace quill

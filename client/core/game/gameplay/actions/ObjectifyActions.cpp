/*
 * Puts an action's type and its saved data into one flat object.
 */
#include "core/game/gameplay/actions/ObjectifyActions.h"

#include "platform/data/Json.h"

namespace client {

json::object ObjectifyActions::objectify(const IAction& action) {
    json::object data = {{"type", action.type()}};
    // emplace keeps an existing key, so a saved "type" can't replace the one above.
    for (const auto& [key, value] : action.save()) data.emplace(key, value);
    return data;
}

}  // namespace client

#pragma once

#include "core/game/gameplay/actions/IAction.h"

namespace client {

/// Writes actions for the server and the other client.
struct ObjectifyActions {
    static json::object objectify(const IAction& action);
};

}  // namespace client

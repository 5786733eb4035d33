#pragma once

#include "rules/state/actions/IAction.h"

namespace quill {

/// Writes actions for the server and the other client as they are now. A card that is still being
/// cast may yet decide more, so who sends an action later or again writes it anew.
struct ObjectifyActions {
    static json::object objectify(const IAction& action);
};

}  // namespace quill

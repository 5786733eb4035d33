#pragma once

#include <string_view>

#include "rules/state/actions/IAction.h"

namespace quill {

/// Makes the record for a type name, empty and ready to load.
struct ActionTypeMap {
    /// Null for a name that stands for no action.
    static Action get(std::string_view type);
};

}  // namespace quill

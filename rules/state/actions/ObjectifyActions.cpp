#include "rules/state/actions/ObjectifyActions.h"

#include "platform/data/Json.h"

namespace quill {

json::object ObjectifyActions::objectify(const IAction& action) {
    json::object data = {{"type", action.type()}};
    for (const auto& [key, value] : action.save()) data.emplace(key, value);
    return data;
}

}  // namespace quill

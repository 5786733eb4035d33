#include "rules/state/actions/IAction.h"

#include "platform/data/Json.h"

namespace quill {

void IAction::load(const json::object& data) {
    // The other player's client may send anything. Each field takes only a value of its own kind.
    json::object plain;
    for (const auto& [key, value] : data) {
        if (!value.is_structured()) plain.insert_or_assign(key, value);
    }
    ServerLoaded::load(plain);
}

}  // namespace quill

#include "server/Fields.h"

#include "framework/util/ServerLoaded.h"
#include "platform/data/Json.h"

namespace server {

Fields::Fields() : Fields(json::object()) {}

Fields::Fields(json::object values)
    : values_(std::make_shared<const json::object>(std::move(values))) {}

std::string Fields::text(std::string_view name) const {
    const json::value& value = platform::member(*values_, name);
    return value.is_string() || value.is_number() ? client::toPlainText(value) : std::string();
}

double Fields::number(std::string_view name) const {
    return client::toReal(platform::member(*values_, name));
}

bool Fields::flag(std::string_view name) const {
    return client::toFlag(platform::member(*values_, name));
}

}  // namespace server

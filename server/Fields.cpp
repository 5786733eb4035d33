#include "server/Fields.h"

#include "platform/data/Json.h"
#include "platform/data/Numbers.h"

namespace server {

Fields::Fields() : Fields(json::object()) {}

Fields::Fields(json::object values)
    : values_(std::make_shared<const json::object>(std::move(values))) {}

std::string Fields::text(std::string_view name) const {
    const json::value& value = platform::member(*values_, name);
    if (const auto* text = value.if_string()) return std::string(*text);
    return value.is_number() ? platform::writeJson(value) : std::string();
}

double Fields::number(std::string_view name) const {
    const json::value& value = platform::member(*values_, name);
    if (value.is_number()) return value.to_number<double>();
    return platform::toNumber(text(name));
}

}  // namespace server

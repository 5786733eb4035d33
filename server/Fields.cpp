#include "server/Fields.h"

#include "base/ServerLoaded.h"
#include "platform/data/Json.h"

namespace server {

Fields::Fields() : Fields(json::object()) {}

Fields::Fields(json::object values)
    : values_(std::make_shared<const json::object>(std::move(values))) {}

std::string Fields::text(std::string_view name) const {
    const json::value& value = platform::member(*values_, name);
    return value.is_string() || value.is_number() ? quill::toPlainText(value) : std::string();
}

double Fields::number(std::string_view name) const {
    return quill::toReal(platform::member(*values_, name));
}

bool Fields::flag(std::string_view name) const {
    return quill::toFlag(platform::member(*values_, name));
}

}  // namespace server

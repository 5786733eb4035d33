/*
 * Reads members of a shared, constant JSON object by name, with the conversions that records use
 * too. Nested records and lists of records are views into the same object, not copies, and each
 * view keeps the whole outer object alive.
 */
#include "base/Received.h"

#include "base/JsonLists.h"
#include "base/ServerLoaded.h"
#include "platform/data/Json.h"

namespace quill {

Received::Received() : Received(json::object()) {}

Received::Received(json::object values)
    : values_(std::make_shared<const json::object>(std::move(values))) {}

Received::Received(std::shared_ptr<const json::object> values) : values_(std::move(values)) {
    // at() and values() dereference the pointer unchecked, so null is replaced by an empty object
    // here.
    if (!values_) values_ = std::make_shared<const json::object>();
}

std::string Received::text(std::string_view name) const {
    const json::value& value = at(name);
    // toPlainText() alone would write true or a list as JSON text; here they give an empty text.
    return value.is_string() || value.is_number() ? toPlainText(value) : std::string();
}

double Received::number(std::string_view name) const { return toReal(at(name)); }
std::int32_t Received::whole(std::string_view name) const { return toWhole(at(name)); }
bool Received::flag(std::string_view name) const { return toFlag(at(name)); }
bool Received::has(std::string_view name) const { return !at(name).is_null(); }

std::vector<std::string> Received::texts(std::string_view name) const {
    return readTexts(at(name));
}

Received Received::record(std::string_view name) const {
    const json::object* inside = at(name).if_object();
    // The new pointer aims at the inner object but shares the ownership of values_.
    return inside ? Received(std::shared_ptr<const json::object>(values_, inside)) : Received();
}

std::vector<Received> Received::records(std::string_view name) const {
    std::vector<Received> records;
    const json::array* list = at(name).if_array();
    if (!list) return records;
    for (const json::value& item : *list) {
        if (!item.is_object()) continue;
        records.emplace_back(std::shared_ptr<const json::object>(values_, &item.get_object()));
    }
    return records;
}

const json::value& Received::at(std::string_view name) const {
    return platform::member(*values_, name);
}

}  // namespace quill

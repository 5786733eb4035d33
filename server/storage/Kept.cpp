/*
 * Parses kept text as JSON and reports both broken syntax and a wrong kind of value as Damaged,
 * which Database::readAll() catches row by row.
 */
#include "server/storage/Kept.h"

#include <fmt/format.h>

#include "platform/data/Json.h"
#include "server/machine/LogText.h"

namespace server {

json::value readKept(std::string_view text) {
    auto value = platform::parseJson(text);
    if (!value) throw Damaged(fmt::format("{} in {}", value.error().text, forLog(text)));
    return std::move(*value);
}

json::object readKeptObject(std::string_view text) {
    json::value value = readKept(text);
    // Text such as [1] parses well but ends here.
    if (!value.is_object()) throw Damaged("no object: " + forLog(text));
    return std::move(value.get_object());
}

}  // namespace server

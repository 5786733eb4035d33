#pragma once

#include <boost/json/value.hpp>
#include <string>
#include <string_view>

#include "platform/data/JsonFwd.h"
#include "platform/data/Result.h"

namespace platform {

/// Reads one JSON value of any kind. Objects keep the order of their keys; of equal keys the last
/// value counts. More than `DEEPEST_JSON` levels are an error, not a crash. A letter that was cut
/// in half is replaced.
Result<json::value> parseJson(std::string_view text);
inline constexpr int DEEPEST_JSON = 128;

/// Reads what a stranger sends, who is allowed texts of `longest` bytes. Tiny values take far
/// longer than their text, so more than one for every 32 of those bytes are an error, found at
/// once.
Result<json::value> parseJson(std::string_view text, std::size_t longest);

/// Compact JSON, the same text in every build: no spaces, keys in their order, whole numbers
/// without a point (5, not 5.0 or 5E0), others as the shortest text that reads back as the same
/// number, not-a-number and infinity as null, and only the escapes that JSON demands.
std::string writeJson(const json::value& value);
std::string writeJson(const json::object& object);

/// The member of the name, or a null value when there is none or `value` is no object.
const json::value& member(const json::value& value, std::string_view name);
const json::value& member(const json::object& object, std::string_view name);

/// Removes the key and keeps the order of the others (the library's own erase moves the last key).
void eraseKey(json::object& object, std::string_view name);

}  // namespace platform

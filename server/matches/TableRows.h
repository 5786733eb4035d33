#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/data/JsonFwd.h"

namespace server {

/// The row of that name in a content table; null when there is none.
const json::object* findRow(const json::object& tables, std::string_view table,
                            std::string_view name);

/// A list in which "squire,3" are three squires.
std::vector<std::string> readCards(const json::value& list);
std::vector<std::string> readCards(const std::vector<std::string>& entries);

}  // namespace server

#pragma once

#include <string_view>

namespace server {

/// The client tests the same before it asks, but a server can't rely on that.
bool isGoodName(std::string_view name);
bool isGoodEmail(std::string_view email);
bool isGoodPassword(std::string_view password);

}  // namespace server

#pragma once

#include <string>
#include <string_view>

namespace platform {

/// Raw bytes and UTF-8 texts share one type; the names tell what is meant.
using Bytes = std::string;
using BytesView = std::string_view;

}  // namespace platform

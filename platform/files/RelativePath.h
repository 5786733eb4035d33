#pragma once

#include <string>
#include <string_view>

#include "platform/data/Result.h"

namespace platform {

/// The path in its plainest form, or an error for one that doesn't stay inside its place. The empty
/// path is the place itself.
Result<std::string> plainPath(std::string_view path);

}  // namespace platform

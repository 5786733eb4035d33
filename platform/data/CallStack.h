#pragma once

#include <string>

namespace platform {

/// The functions that led here, innermost first, one a line.
std::string callStack();

/// The same for the place where the exception that is being handled was thrown.
std::string thrownStack();

}  // namespace platform

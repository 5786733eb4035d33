#pragma once

#include <string>

#include "platform/events/Event.h"

namespace quill {

/// A failure that was handled, for the error reports.
struct LoggedError {
    std::string message;
    std::string stack;  // only with an error that ends the game
};
inline constexpr platform::Event<LoggedError> LOG_ERROR{"logError"};
/// The game can't go on. Nobody sends it at present.
inline constexpr platform::Event<LoggedError> FATAL_ERROR{"fatalError"};

}  // namespace quill

#pragma once

#include <exception>

namespace platform {

/// Calls the function for each item. What one throws reaches the caller after all others had their
/// turn.
template <class Items, class Function>
void callEach(const Items& items, Function function) {
    std::exception_ptr error;
    for (const auto& item : items) {
        try {
            function(item);
        } catch (...) {
            if (!error) error = std::current_exception();
        }
    }
    if (error) std::rethrow_exception(error);
}

}  // namespace platform

#pragma once

#include <charconv>
#include <optional>
#include <string_view>

namespace platform {

/// What the whole text says in plain digits; none for any other text.
template <class Number>
std::optional<Number> readNumber(std::string_view text) {
    Number number{};
    const char* const whole = text.data() + text.size();
    const auto [end, error] = std::from_chars(text.data(), whole, number);
    return error == std::errc() && end == whole ? std::optional(number) : std::nullopt;
}

}  // namespace platform

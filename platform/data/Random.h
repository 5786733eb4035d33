#pragma once

#include <cstddef>
#include <cstdint>
#include <random>
#include <string>
#include <string_view>

#include "platform/data/Bytes.h"

namespace platform {

/// A source of random numbers for everything that needn't be secret. One a client; a test gives it
/// a seed.
class Random {
public:
    explicit Random(std::uint64_t seed) : engine_(seed) {}

    double uniform();                      // 0 <= x < 1
    std::size_t below(std::size_t count);  // 0 to count - 1; 0 for a count of 0
    std::string text(std::size_t length, std::string_view alphabet);

private:
    std::mt19937_64 engine_;
};

inline constexpr std::string_view LETTERS_AND_DIGITS =
    "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";

/// Bytes and texts that nobody may guess, from the system's cryptographic source.
Bytes secretBytes(std::size_t count);
std::string secretText(std::size_t length, std::string_view alphabet = LETTERS_AND_DIGITS);

}  // namespace platform

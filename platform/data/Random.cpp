/*
 * Draws random numbers and texts from two separate sources. The methods of `Random` advance one
 * seeded engine, so the order of calls decides what each one gets; the secret functions ask
 * OpenSSL and keep no state here.
 */
#include "platform/data/Random.h"

#include <openssl/rand.h>

#include <stdexcept>

namespace platform {

double Random::uniform() {
    constexpr double STEP = 1.0 / (1ULL << 53);
    // The upper 53 of 64 bits fit a double exactly, so the largest result is 1 - 2^-53 and
    // rounding can't reach 1.
    return static_cast<double>(engine_() >> 11) * STEP;
}

std::size_t Random::below(std::size_t count) {
    // Otherwise `count - 1` would wrap to the largest number.
    if (count == 0) return 0;
    return std::uniform_int_distribution<std::size_t>(0, count - 1)(engine_);
}

std::string Random::text(std::size_t length, std::string_view alphabet) {
    std::string text(length, '\0');
    // The alphabet must not be empty.
    for (char& c : text) c = alphabet[below(alphabet.size())];
    return text;
}

Bytes secretBytes(std::size_t count) {
    Bytes bytes(count, '\0');
    // `count` must fit an int. A failure throws, so the zeros are not handed out as secrets.
    if (RAND_bytes(reinterpret_cast<unsigned char*>(bytes.data()), static_cast<int>(count)) != 1) {
        throw std::runtime_error("the system gives no random bytes");
    }
    return bytes;
}

std::string secretText(std::size_t length, std::string_view alphabet) {
    // Bytes from the last, incomplete round of the alphabet would favour its first characters.
    const std::size_t fair = 256 - 256 % alphabet.size();
    // With 62 characters `fair` is 248, and bytes from 248 on are dropped; the next round asks
    // only for what is still missing. The alphabet must have 1 to 256 characters.
    std::string text;
    while (text.size() < length) {
        for (const unsigned char byte : secretBytes(length - text.size())) {
            if (byte < fair) text += alphabet[byte % alphabet.size()];
        }
    }
    return text;
}

}  // namespace platform

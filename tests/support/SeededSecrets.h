#pragma once

// Its successor needs a provider of its own, for these few lines.
#define OPENSSL_SUPPRESS_DEPRECATED
#include <openssl/rand.h>

#include <cstdint>
#include <optional>

#include "platform/data/Random.h"

namespace test {

/// As long as it lives, all that nobody may guess follows from a seed: ids, tokens and keys. One at
/// a time in a program of one thread, and never in the game itself.
class SeededSecrets {
public:
    explicit SeededSecrets(std::uint64_t seed) {
        source().emplace(seed);
        static constexpr RAND_METHOD METHOD = {nullptr, fill, nullptr, nullptr, fill, ready};
        RAND_set_rand_method(&METHOD);
    }
    ~SeededSecrets() { RAND_set_rand_method(nullptr); }
    SeededSecrets(const SeededSecrets&) = delete;
    SeededSecrets& operator=(const SeededSecrets&) = delete;

private:
    static std::optional<platform::Random>& source() {
        static std::optional<platform::Random> source;
        return source;
    }
    static int fill(unsigned char* bytes, int count) {
        for (int i = 0; i < count; ++i) bytes[i] = static_cast<unsigned char>(source()->below(256));
        return 1;
    }
    static int ready() { return 1; }
};

}  // namespace test

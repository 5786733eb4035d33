#include "server/accounts/Password.h"

#include <fmt/format.h>
#include <openssl/crypto.h>
#include <openssl/evp.h>

#include <cstdio>
#include <stdexcept>

#include "platform/data/Encoding.h"
#include "platform/data/Random.h"

namespace server {

namespace {

constexpr std::size_t SALT_LENGTH = 16;
constexpr std::size_t KEY_LENGTH = 32;
constexpr std::uint64_t BLOCK_SIZE = 8;
constexpr std::uint64_t MOST_MEMORY = 1 << 30;

std::string derive(std::string_view password, std::string_view salt, PasswordCost cost) {
    std::string key(KEY_LENGTH, '\0');
    if (EVP_PBE_scrypt(
            password.data(), password.size(), reinterpret_cast<const unsigned char*>(salt.data()),
            salt.size(), std::uint64_t{1} << cost.memory, BLOCK_SIZE, std::uint64_t(cost.rounds),
            MOST_MEMORY, reinterpret_cast<unsigned char*>(key.data()), key.size()) != 1) {
        throw std::runtime_error("a password can't be hashed");
    }
    return key;
}

}  // namespace

std::string hashPassword(std::string_view password, PasswordCost cost) {
    const auto salt = platform::secretBytes(SALT_LENGTH);
    return fmt::format("scrypt {} {} {} {}", cost.memory, cost.rounds, platform::toHex(salt),
                       platform::toHex(derive(password, salt, cost)));
}

bool matchesPassword(std::string_view password, std::string_view hash) {
    PasswordCost cost;
    char salt[2 * SALT_LENGTH + 1];
    char key[2 * KEY_LENGTH + 1];
    const std::string text(hash);
    if (password.empty() || std::sscanf(text.c_str(), "scrypt %d %d %32s %64s", &cost.memory,
                                        &cost.rounds, salt, key) != 4) {
        return false;
    }
    const auto derived =
        platform::toHex(derive(password, platform::fromHex(salt).valueOr({}), cost));
    return derived.size() == 2 * KEY_LENGTH &&
           CRYPTO_memcmp(derived.data(), key, derived.size()) == 0;
}

bool matchesTyped(const std::string& password, std::string_view hash) {
    if (password.empty()) return false;
    return matchesPassword(password, hash) || matchesPassword(password + " ", hash);
}

}  // namespace server

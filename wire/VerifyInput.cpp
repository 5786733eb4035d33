/*
 * Tests names, addresses and passwords for length and, in the case of names, for permitted
 * characters. The tests keep no state, so they can be called in any order. A name's least length
 * is measured after trimming, its greatest length and its characters as it came in.
 */
#include "wire/VerifyInput.h"

#include "platform/data/Encoding.h"

namespace quill {

namespace {

constexpr std::string_view LETTERS_DIGITS_AND_BLANK =
    "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789 ";
constexpr int SHORTEST_NAME = 3;

// Servers count 16-bit units, of which rare characters need two.
int length(std::string_view text) {
    int units = 0;
    for (const char32_t code : platform::toCodePoints(text)) units += code > 0xFFFF ? 2 : 1;
    return units;
}

bool consistsOf(std::string_view text, std::string_view others) {
    // Goes byte by byte, so a letter outside ASCII fails at its first byte. An empty text passes.
    for (const char letter : text) {
        if (LETTERS_DIGITS_AND_BLANK.find(letter) == std::string_view::npos &&
            others.find(letter) == std::string_view::npos) {
            return false;
        }
    }
    return true;
}

}  // namespace

std::string VerifyName::trimmed(std::string_view name) {
    const auto first = name.find_first_not_of(' ');
    // Without this, substr would throw for an empty or blank name.
    if (first == name.npos) return {};
    return std::string(name.substr(first, name.find_last_not_of(' ') - first + 1));
}

bool VerifyName::longEnough(std::string_view name) {
    return length(trimmed(name)) >= SHORTEST_NAME;
}
bool VerifyName::validUsernameCharacters(std::string_view name) { return consistsOf(name, {}); }
bool VerifyName::valid(std::string_view name) {
    // Outer blanks count towards the maximum only: "  ab  " has 6 bytes, but fails with 2 units
    // left.
    return name.size() <= MAX_LENGTH && longEnough(name) && validUsernameCharacters(name);
}

bool VerifyName::validCharacters(std::string_view name) { return consistsOf(name, ",#-/"); }

bool VerifyEmail::valid(std::string_view address) {
    constexpr std::size_t LONGEST = 254;  // far beyond what the field takes
    return address.size() <= LONGEST && address.find('.') != address.npos &&
           address.find('@') != address.npos;
}

bool VerifyPassword::longEnough(std::string_view password) {
    return length(password) >= MIN_LENGTH;
}

}  // namespace quill

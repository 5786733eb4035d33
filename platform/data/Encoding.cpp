/*
 * Turns bytes into Base64, hexadecimal and percent-escaped text and back, without state between
 * calls. The two Base64 directions share one digit string, from which the table for reading is
 * built. Reading hexadecimal text and reading percent escapes both go through `hexByte`, but
 * differ on bad input: `fromHex` and `fromBase64` give an error, while `decodeUrl` keeps what it
 * can't decode as it stands.
 */
#include "platform/data/Encoding.h"

#include <array>
#include <cstdint>

namespace platform {

namespace {

constexpr std::string_view HEX_DIGITS = "0123456789abcdef";
constexpr std::string_view BASE64_DIGITS =
    "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

// Built at compile time; -1 marks whatever is no digit, '=' included, so padding in the middle of
// a text is refused.
constexpr auto BASE64_VALUES = [] {
    std::array<signed char, 256> values{};
    values.fill(-1);
    for (int i = 0; i < 64; ++i) values[static_cast<unsigned char>(BASE64_DIGITS[i])] = i;
    return values;
}();

std::uint32_t byteAt(BytesView bytes, std::size_t index) {
    return index < bytes.size() ? static_cast<unsigned char>(bytes[index]) : 0;
}

int hexValue(char c) {
    if (c >= '0' && c <= '9') return c - '0';
    if (c >= 'a' && c <= 'f') return c - 'a' + 10;
    if (c >= 'A' && c <= 'F') return c - 'A' + 10;
    return -1;
}

// The byte that two hexadecimal digits stand for, or -1.
int hexByte(std::string_view text, std::size_t index) {
    // `decodeUrl` may ask for a place right behind the end, when '%' is the last character; this
    // check also makes `fromHex` refuse an odd length.
    if (index + 2 > text.size()) return -1;
    const int high = hexValue(text[index]);
    const int low = hexValue(text[index + 1]);
    return high < 0 || low < 0 ? -1 : high * 16 + low;
}

}  // namespace

std::string toBase64(BytesView bytes) {
    std::string text;
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (std::size_t i = 0; i < bytes.size(); i += 3) {
        // Missing bytes count as 0 and their digits become '='. The single byte 77 ("M") gives the
        // digits 19 and 16, so "TQ==".
        const std::uint32_t bits =
            byteAt(bytes, i) << 16 | byteAt(bytes, i + 1) << 8 | byteAt(bytes, i + 2);
        text += BASE64_DIGITS[bits >> 18];
        text += BASE64_DIGITS[bits >> 12 & 63];
        text += i + 1 < bytes.size() ? BASE64_DIGITS[bits >> 6 & 63] : '=';
        text += i + 2 < bytes.size() ? BASE64_DIGITS[bits & 63] : '=';
    }
    return text;
}

Result<Bytes> fromBase64(std::string_view text) {
    if (text.size() % 4 != 0) return Error{"Base64 text of a length that is no multiple of 4"};
    const std::size_t padding = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
    text.remove_suffix(padding);
    Bytes bytes;
    bytes.reserve(text.size() / 4 * 3 + 2);
    std::uint32_t bits = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const int value = BASE64_VALUES[static_cast<unsigned char>(text[i])];
        if (value < 0) return Error{"Base64 text with a character that is no Base64 digit"};
        // Older bits fall off the top, and the cast below keeps the lowest eight. In "TWE=", T and
        // W (19, 22) make 1238, shifted by 4 gives 77, "M"; E (4) makes 79236, shifted by 2 ends
        // in the byte 97, "a".
        bits = bits << 6 | value;
        // Every digit but the first of four completes a byte.
        if (i % 4 != 0) bytes += static_cast<char>(bits >> (6 - i % 4 * 2));
    }
    return bytes;
}

std::string toHex(BytesView bytes) {
    std::string text;
    text.reserve(bytes.size() * 2);
    for (const unsigned char byte : bytes) {
        text += HEX_DIGITS[byte >> 4];
        text += HEX_DIGITS[byte & 15];
    }
    return text;
}

Result<Bytes> fromHex(std::string_view text) {
    Bytes bytes;
    bytes.reserve(text.size() / 2 + 1);
    for (std::size_t i = 0; i < text.size(); i += 2) {
        const int byte = hexByte(text, i);
        if (byte < 0) return Error{"not a text of hexadecimal digits in pairs"};
        bytes += static_cast<char>(byte);
    }
    return bytes;
}

std::string encodeUrl(std::string_view text) {
    constexpr std::string_view PLAIN =
        "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_.~";
    std::string encoded;
    for (const char c : text) {
        if (PLAIN.find(c) != PLAIN.npos) {
            encoded += c;
        } else {
            const auto byte = static_cast<unsigned char>(c);
            encoded += {'%', "0123456789ABCDEF"[byte >> 4], "0123456789ABCDEF"[byte & 15]};
        }
    }
    return encoded;
}

std::string decodeUrl(std::string_view text) {
    std::string decoded;
    for (std::size_t i = 0; i < text.size(); ++i) {
        // "%41" becomes "A" and skips its two digits; in "100%" the sign has no digits behind it
        // and stays. A '+' stays a '+'.
        const int byte = text[i] == '%' ? hexByte(text, i + 1) : -1;
        decoded += byte < 0 ? text[i] : static_cast<char>(byte);
        if (byte >= 0) i += 2;
    }
    return decoded;
}

}  // namespace platform

// The texts of Encoding.h: UTF-8, code points and ISO-8859-1.

#include <cstdint>

#include "platform/data/Encoding.h"

namespace platform {

namespace {

constexpr char32_t REPLACEMENT = 0xFFFD;
constexpr char32_t DAMAGED = 0xFFFFFFFF;

// Takes one code point off the text; of a damaged one only the bytes that could have begun it.
char32_t takeCodePoint(std::string_view& text) {
    const auto first = static_cast<unsigned char>(text.front());
    text.remove_prefix(1);
    if (first < 0x80) return first;
    if (first < 0xC2 || first > 0xF4) return DAMAGED;
    const int following = first < 0xE0 ? 1 : first < 0xF0 ? 2 : 3;
    char32_t point = first & (0x3F >> following);
    // The bounds of the second byte keep out overlong forms, surrogates and all above U+10FFFF.
    unsigned char lowest = first == 0xE0 ? 0xA0 : first == 0xF0 ? 0x90 : 0x80;
    unsigned char highest = first == 0xED ? 0x9F : first == 0xF4 ? 0x8F : 0xBF;
    for (int i = 0; i < following; ++i) {
        if (text.empty()) return DAMAGED;
        const auto next = static_cast<unsigned char>(text.front());
        if (next < lowest || next > highest) return DAMAGED;
        text.remove_prefix(1);
        point = point << 6 | (next & 0x3F);
        lowest = 0x80;
        highest = 0xBF;
    }
    return point;
}

void append(std::string& text, char32_t point) {
    if (point > 0x10FFFF || (point >= 0xD800 && point <= 0xDFFF)) point = REPLACEMENT;
    if (point < 0x80) {
        text += static_cast<char>(point);
        return;
    }
    const int following = point < 0x800 ? 1 : point < 0x10000 ? 2 : 3;
    text += static_cast<char>(0xFF00 >> (following + 1) | point >> 6 * following);
    for (int i = following - 1; i >= 0; --i) {
        text += static_cast<char>(0x80 | (point >> 6 * i & 0x3F));
    }
}

void appendEscape(std::string& text, std::uint32_t unit) {
    const char bytes[] = {static_cast<char>(unit >> 8), static_cast<char>(unit)};
    text += "\\u" + toHex({bytes, 2});
}

}  // namespace

bool isUtf8(BytesView bytes) {
    while (!bytes.empty()) {
        if (takeCodePoint(bytes) == DAMAGED) return false;
    }
    return true;
}

std::u32string toCodePoints(std::string_view text) {
    std::u32string points;
    points.reserve(text.size());
    while (!text.empty()) {
        const char32_t point = takeCodePoint(text);
        points += point == DAMAGED ? REPLACEMENT : point;
    }
    return points;
}

std::string toUtf8(std::u32string_view codePoints) {
    std::string text;
    text.reserve(codePoints.size());
    for (const char32_t point : codePoints) append(text, point);
    return text;
}

std::string latin1ToUtf8(BytesView bytes) {
    std::string text;
    text.reserve(bytes.size());
    for (const unsigned char byte : bytes) append(text, byte);
    return text;
}

Bytes jsonToLatin1(std::string_view utf8Json) {
    Bytes bytes;
    bytes.reserve(utf8Json.size());
    while (!utf8Json.empty()) {
        char32_t point = takeCodePoint(utf8Json);
        if (point == DAMAGED) point = REPLACEMENT;
        if (point <= 0xFF) {
            bytes += static_cast<char>(point);
        } else if (point <= 0xFFFF) {
            appendEscape(bytes, point);
        } else {
            appendEscape(bytes, 0xD800 + ((point - 0x10000) >> 10));
            appendEscape(bytes, 0xDC00 + ((point - 0x10000) & 0x3FF));
        }
    }
    return bytes;
}

}  // namespace platform

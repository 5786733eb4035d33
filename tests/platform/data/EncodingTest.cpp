/*
 * Turns bytes and texts into other notations and back: Base64, hexadecimal, UTF-8, Latin-1 and the
 * escapes of addresses. Tables hold both sides of a conversion, so a row can be checked in both
 * directions. Base64 and hexadecimal refuse bad input, while damaged UTF-8 and stray percent signs
 * still give a text.
 */
#include <gtest/gtest.h>

#include "platform/data/Encoding.h"

namespace platform {
namespace {

using namespace std::string_literals;

TEST(Encoding, WritesBase64WithPadding) {
    // Three bytes make four characters, so one byte makes two and needs two equals signs. The s on
    // the last row keeps its zero byte, at which a plain literal would end.
    const struct {
        std::string bytes;
        std::string_view text;
    } rows[] = {
        {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"\x00\xFF\xFE\xFB"s, "AP/++w=="},
    };
    for (const auto& row : rows) {
        EXPECT_EQ(toBase64(row.bytes), row.text);
        EXPECT_EQ(fromBase64(row.text).valueOr("error"), row.bytes);
    }
    // Padding must be complete and at the end, and blanks, line ends and the minus of the URL
    // alphabet are refused.
    for (const auto text : {"Zg", "Zg=", "Z===", "====", "Z=m8", "Zm 8", "Zm8\n", "Zm8-"}) {
        EXPECT_FALSE(fromBase64(text)) << text;
    }
}

TEST(Encoding, ReadsHexadecimalInEitherCase) {
    EXPECT_EQ(toHex("\x00\xAB\x7F"s), "00ab7f");
    EXPECT_EQ(fromHex("00aB7F").valueOr("error"), "\x00\xAB\x7F"s);
    for (const auto text : {"0", "0g", "abc", " 1", "+1"}) EXPECT_FALSE(fromHex(text)) << text;
}

TEST(Encoding, ReplacesDamagedUtf8) {
    // A sequence that begins well and is cut off counts as one replacement. Bytes that can begin
    // or continue nothing valid are replaced one by one, so ED A0 80 gives three.
    const struct {
        std::string_view text;
        std::u32string_view points;
    } rows[] = {
        {"aé€😀", U"aé€😀"},
        {"\xF4\x8F\xBF\xBF", U"\U0010FFFF"},
        {"\xF0\x9F\x98", U"\uFFFD"},              // cut off
        {"\xF0\x9F\x98z", U"\uFFFDz"},            // broken off
        {"\xC0\xAF", U"\uFFFD\uFFFD"},            // longer than needed
        {"\xED\xA0\x80", U"\uFFFD\uFFFD\uFFFD"},  // half of a pair
        {"\xF4\x90\x80\x80", U"\uFFFD\uFFFD\uFFFD\uFFFD"},
        {"\x80\xFF", U"\uFFFD\uFFFD"},
    };
    for (const auto& row : rows) {
        // A damaged text cannot be written back, because its replacements no longer tell which
        // bytes were there.
        const bool whole = row.points.find(U'\uFFFD') == row.points.npos;
        EXPECT_EQ(toCodePoints(row.text), row.points);
        EXPECT_EQ(isUtf8(row.text), whole);
        if (whole) {
            EXPECT_EQ(toUtf8(row.points), row.text);
        }
    }
    // Half of a surrogate pair and the number just after the last code point, 10FFFF.
    const char32_t invalid[] = {0xD800, 0x110000};
    EXPECT_EQ(toUtf8({invalid, 2}), "\uFFFD\uFFFD");
}

TEST(Encoding, SendsJsonToServersThatReadLatin1) {
    // é fits into the one byte E9. The euro sign does not and is escaped, and the face lies beyond
    // FFFF, so it takes a pair of escapes.
    EXPECT_EQ(jsonToLatin1("\"é€😀\""), "\"\xE9\\u20ac\\ud83d\\ude00\"");
    EXPECT_EQ(latin1ToUtf8("\"\xE9\xFF\""), "\"éÿ\"");
}

TEST(Encoding, ProtectsWhatMeansSomethingInAnAddress) {
    EXPECT_EQ(encodeUrl("a-Z_0.~ &=+%/é"), "a-Z_0.~%20%26%3D%2B%25%2F%C3%A9");
    EXPECT_EQ(decodeUrl("a-Z_0.~%20%26%3D%2b%25%2F%C3%A9"), "a-Z_0.~ &=+%/é");
    // A percent sign without two hexadecimal digits after it stays as it is.
    EXPECT_EQ(decodeUrl("100% %4 %zz"), "100% %4 %zz");
}

}  // namespace
}  // namespace platform

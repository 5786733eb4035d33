/*
 * Reads JSON and writes it again to check that equal values get one text and that the result stays
 * valid. Further tests set the limits of the parser: what is no JSON, how deep values may nest and
 * how much they may take. The last one works on a parsed object with eraseKey() and member().
 */
#include <gtest/gtest.h>

#include <limits>
#include <string>

#include "platform/data/Json.h"

namespace platform {
namespace {

std::string rewrite(std::string_view text) {
    const auto value = parseJson(text);
    // A JSON string would be written with quotes, so the bare word error cannot be mistaken for a
    // result.
    return value ? writeJson(*value) : "error";
}

TEST(Json, WritesOneTextForEachValue) {
    // A repeated key keeps its first place and takes its last value. 1e400 is too large for a
    // double, and JSON has no infinity, hence null. 18446744073709551615 is the largest unsigned
    // 64-bit integer, which a double would round. Half a surrogate pair becomes the replacement
    // character.
    const struct {
        std::string_view read;
        std::string_view written;
    } rows[] = {
        {" { \"b\" : 1 , \"a\" : [ ] , \"c\" : { } } ", R"({"b":1,"a":[],"c":{}})"},
        {R"({"b":1,"a":2,"b":3})", R"({"b":3,"a":2})"},
        {"[true,false,null]", "[true,false,null]"},
        {"5.0", "5"},
        {"5E0", "5"},
        {"-0.0", "0"},
        {"1e400", "null"},
        {"18446744073709551615", "18446744073709551615"},
        // A parser that rounds in a hurry loses the last digit of this one.
        {"56.812070057939124", "56.812070057939124"},
        {"-1.7976931348623157e+308", "-1.7976931348623157e+308"},
        {R"("\/ \" \\ \b\f\n\r\t \u0001\u001F\u007f")",
         "\"/ \\\" \\\\ \\b\\f\\n\\r\\t \\u0001\\u001f\x7f\""},
        {R"("\u00e9 \ud83d\ude00")", "\"é 😀\""},
        {"\"\xFF, cut \xF0\x9F\"", "\"\uFFFD, cut \uFFFD\""},
        {R"("\ud83d, \ude00\ud83d\ude00 \\ud83d")", "\"\uFFFD, \uFFFD😀 \\\\ud83d\""},
    };
    for (const auto& row : rows) EXPECT_EQ(rewrite(row.read), row.written) << row.read;
}

TEST(Json, WritesNothingThatItCannotRead) {
    // JSON has no word for a NaN, so writing one as it is would give a text that parseJson()
    // refuses.
    EXPECT_EQ(writeJson(json::value(std::numeric_limits<double>::quiet_NaN())), "null");
    EXPECT_EQ(writeJson(json::value("cut \xF0\x9F\x98")), "\"cut \uFFFD\"");
}

TEST(Json, RefusesWhatIsNoJson) {
    for (const std::string_view text : {"", " ", "{", "[1,]", "[1 2]", "{a:1}", "01", "+1", "NaN",
                                        "nul", "5 x", "// x\n5", "\"\n\"", "\xFF", R"("\ud8")"}) {
        EXPECT_FALSE(parseJson(text)) << text;
    }
}

TEST(Json, RefusesValuesNestedTooDeep) {
    const auto nested = [](int levels) {
        return std::string(levels, '[') + std::string(levels, ']');
    };
    EXPECT_TRUE(parseJson(nested(DEEPEST_JSON)));
    EXPECT_FALSE(parseJson(nested(DEEPEST_JSON + 1)));
    // Nothing closes these brackets, and there are enough to exhaust the stack of a parser that
    // follows them without a limit.
    EXPECT_FALSE(parseJson(std::string(1'000'000, '[')));
}

TEST(Json, RefusesTooManyValuesFromStrangers) {
    // The second argument is a budget. This text passes with 128 and fails with 96.
    constexpr std::string_view FOUR_VALUES = R"({"a":[1,2,3]})";
    EXPECT_TRUE(parseJson(FOUR_VALUES, 4 * 32));
    EXPECT_FALSE(parseJson(FOUR_VALUES, 3 * 32));
}

TEST(Json, KeepsTheOrderOfKeysWhenOneIsErased) {
    auto value = parseJson(R"({"a":1,"b":2,"c":3,"d":4})");
    eraseKey(value->as_object(), "b");
    // Erasing a key that is not there changes nothing.
    eraseKey(value->as_object(), "x");
    // Filling the gap with the last key would give a, d, c.
    EXPECT_EQ(writeJson(*value), R"({"a":1,"c":3,"d":4})");
    EXPECT_EQ(member(*value, "c"), json::value(3));
    // c holds a number, and asking it for a member gives null instead of failing, so lookups can
    // be chained.
    EXPECT_TRUE(member(member(*value, "c"), "x").is_null());
}

}  // namespace
}  // namespace platform

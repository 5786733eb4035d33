/*
 * Checks the ways between doubles, 32-bit integers and text, which follow the rules of JavaScript.
 * Tables fix the edge cases of each direction, and the last test sends random numbers through
 * toText() and toNumber() and expects them back unchanged.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <limits>

#include "platform/data/Numbers.h"
#include "platform/data/Random.h"

namespace platform {
namespace {

constexpr double INFINITE = std::numeric_limits<double>::infinity();
constexpr double NO_NUMBER = std::numeric_limits<double>::quiet_NaN();

TEST(Numbers, CutTowardZeroAndWrapAt32Bits) {
    // The fraction goes first, then multiples of 4294967296: 9999999999 less two of them is
    // 1410065407. 2147483648 is one more than the largest value and wraps to the smallest. 1e300
    // is itself such a multiple, so nothing is left.
    const struct {
        double number;
        std::int32_t whole;
    } rows[] = {
        {22.5, 22},
        {-22.5, -22},
        {9999999999, 1410065407},
        {-9999999999, -1410065407},
        {2147483648, std::numeric_limits<std::int32_t>::min()},
        {1e300, 0},
        {INFINITE, 0},
        {NO_NUMBER, 0},
    };
    for (const auto& row : rows) EXPECT_EQ(toInt32(row.number), row.whole) << row.number;
}

TEST(Numbers, AreReadFromText) {
    // toNumber() needs the whole text to be a number, while toInt32() takes what it begins with:
    // 12abc is no number for the first and 12 for the second. Blank text is 0 for both.
    const struct {
        std::string_view text;
        double number;
        std::int32_t begins;
    } rows[] = {
        {"", 0, 0},
        {" \t", 0, 0},
        {" 16.5 ", 16.5, 16},
        {"+.5", 0.5, 0},
        {"-5.", -5, -5},
        {"1e3", 1000, 1000},
        {"1e", NO_NUMBER, 1},
        {"12abc", NO_NUMBER, 12},
        {"1,5", NO_NUMBER, 1},
        {"0x1F", 31, 31},
        {"0x", NO_NUMBER, 0},
        {"1e999", INFINITE, 0},
        {"0.5e-999", 0, 0},
        {"inf", NO_NUMBER, 0},
        {"nan", NO_NUMBER, 0},
        {"--1", NO_NUMBER, 0},
        {".", NO_NUMBER, 0},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.text);
        // A NaN equals nothing, not even itself, so it needs its own check.
        if (std::isnan(row.number)) {
            EXPECT_TRUE(std::isnan(toNumber(row.text)));
        } else {
            EXPECT_EQ(toNumber(row.text), row.number);
        }
        EXPECT_EQ(toInt32(row.text), row.begins);
    }
}

TEST(Numbers, AreWrittenInPlainDecimalsWhileThatIsShort) {
    // The exponent appears from 1e21 upwards, and for small numbers between 0.0000015 and
    // 0.00000015. The digits are the fewest that read back as the same double.
    const struct {
        double number;
        std::string_view text;
    } rows[] = {
        {5, "5"},
        {-0.0, "0"},
        {-0.1, "-0.1"},
        {100.25, "100.25"},
        {123456789012345680000.0, "123456789012345680000"},
        {1e21, "1e+21"},
        {-1.5e21, "-1.5e+21"},
        {0.0000015, "0.0000015"},
        {0.00000015, "1.5e-7"},
        {5e-324, "5e-324"},
        {NO_NUMBER, "NaN"},
        {-INFINITE, "-Infinity"},
    };
    for (const auto& row : rows) EXPECT_EQ(toText(row.number), row.text);
}

TEST(Numbers, ReadBackAsTheSameBits) {
    // The fixed seed gives the same numbers on each run, so a failure can be repeated.
    Random random(7);
    for (int i = 0; i < 20'000; ++i) {
        // The powers run from -30 to 29, which reaches plain decimals as well as exponents at both
        // ends. Taking 0.5 away below makes about half of the numbers negative.
        const double scale = std::pow(10, static_cast<double>(random.below(60)) - 30);
        const double number = (random.uniform() - 0.5) * scale;
        // Stops at the first number that fails instead of reporting thousands.
        ASSERT_EQ(toNumber(toText(number)), number) << toText(number);
    }
}

}  // namespace
}  // namespace platform

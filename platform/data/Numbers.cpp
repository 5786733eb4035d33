#include "platform/data/Numbers.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>

namespace platform {

namespace {

constexpr double NOT_A_NUMBER = std::numeric_limits<double>::quiet_NaN();
// All whole numbers up to this one have a double of their own.
constexpr double LARGEST_EXACT = 9007199254740992.0;
constexpr std::string_view BLANKS = " \t\n\v\f\r";

std::string_view withoutLeadingBlanks(std::string_view text) {
    text.remove_prefix(std::min(text.find_first_not_of(BLANKS), text.size()));
    return text;
}

bool isDigit(char c) { return c >= '0' && c <= '9'; }

// Reads the number with which the text begins and takes it off the text.
double takeHexadecimal(std::string_view& text) {
    double number = 0;
    std::size_t length = 2;
    for (; length < text.size(); ++length) {
        int digit = 0;
        const char* place = text.data() + length;
        if (std::from_chars(place, place + 1, digit, 16).ec != std::errc()) break;
        number = number * 16 + digit;
    }
    if (length == 2) return NOT_A_NUMBER;
    text.remove_prefix(length);
    return number;
}

double takeDecimal(std::string_view& text) {
    const bool negative = text.starts_with('-');
    std::string_view digits = text;
    if (negative || text.starts_with('+')) digits.remove_prefix(1);
    // Keeps out "inf" and "nan", which the library reads too.
    const std::size_t first = digits.starts_with('.') ? 1 : 0;
    if (digits.size() <= first || !isDigit(digits[first])) return NOT_A_NUMBER;
    double number = 0;
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
    if (error == std::errc::result_out_of_range) {
        // The library doesn't say on which side; the exponent does, or without one the first digit.
        const std::string_view read = digits.substr(0, end - digits.data());
        const std::size_t mark = read.find_first_of("eE");
        const bool tiny = mark == read.npos ? read.front() <= '0' : read[mark + 1] == '-';
        number = tiny ? 0 : std::numeric_limits<double>::infinity();
    }
    text.remove_prefix(end - text.data());
    return negative ? -number : number;
}

double takeNumber(std::string_view& text) {
    const bool hexadecimal = text.starts_with("0x") || text.starts_with("0X");
    return hexadecimal ? takeHexadecimal(text) : takeDecimal(text);
}

// The digits of a number, the point standing after the first of them, times ten to the exponent.
struct Decimal {
    std::string digits;
    int exponent = 0;
};

// The fewest digits that read back as the same number.
Decimal shortest(double number) {
    char buffer[32];
    const auto written =
        std::to_chars(buffer, buffer + sizeof(buffer), number, std::chars_format::scientific);
    const std::string_view text(buffer, written.ptr - buffer);
    const std::size_t mark = text.find('e');
    Decimal decimal{std::string(text.substr(0, mark))};
    if (mark > 1) decimal.digits.erase(1, 1);
    std::from_chars(buffer + mark + (text[mark + 1] == '+' ? 2 : 1), written.ptr, decimal.exponent);
    return decimal;
}

std::string layOut(Decimal decimal) {
    auto& [digits, exponent] = decimal;
    const int count = static_cast<int>(digits.size());
    if (exponent > 20 || exponent < -6) {
        if (count > 1) digits.insert(1, ".");
        return digits + (exponent < 0 ? "e" : "e+") + std::to_string(exponent);
    }
    if (exponent < 0) return "0." + std::string(-exponent - 1, '0') + digits;
    if (exponent >= count - 1) return digits + std::string(exponent - count + 1, '0');
    return digits.insert(exponent + 1, ".");
}

}  // namespace

std::int32_t toInt32(double number) {
    constexpr double RANGE = 4294967296.0;
    if (std::abs(number) < RANGE / 2) return static_cast<std::int32_t>(number);
    if (!std::isfinite(number)) return 0;
    const auto rest = static_cast<std::int64_t>(std::fmod(number, RANGE));
    return static_cast<std::int32_t>(static_cast<std::uint32_t>(rest));
}

double toNumber(std::string_view text) {
    text = withoutLeadingBlanks(text);
    if (text.empty()) return 0;
    const double number = takeNumber(text);
    return withoutLeadingBlanks(text).empty() ? number : NOT_A_NUMBER;
}

std::int32_t toInt32(std::string_view text) {
    text = withoutLeadingBlanks(text);
    return toInt32(takeNumber(text));
}

std::string toText(double number) {
    if (std::isnan(number)) return "NaN";
    if (std::isinf(number)) return number < 0 ? "-Infinity" : "Infinity";
    if (std::abs(number) <= LARGEST_EXACT && number == std::trunc(number)) {
        return std::to_string(static_cast<std::int64_t>(number));
    }
    return number < 0 ? "-" + layOut(shortest(-number)) : layOut(shortest(number));
}

}  // namespace platform

#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace platform {

/// Conversions of numbers that must come out alike on every machine: both players' clients compute
/// the same match from them.

/// Cuts toward zero and wraps at 32 bits; not-a-number and infinity give 0.
std::int32_t toInt32(double number);

/// Whether a sum counts as "on": not 0 and not not-a-number.
constexpr bool isOn(double number) { return number == number && number != 0; }

/// Decimal text (also with exponent, sign, blanks around it, or 0x and hexadecimal digits) to a
/// number: blank text gives 0, any other text not-a-number.
double toNumber(std::string_view text);

/// Text that begins with a number to 32 bits: "12abc" gives 12, unreadable text 0.
std::int32_t toInt32(std::string_view text);

/// The shortest decimal text that reads back as the same number; whole numbers without a point.
std::string toText(double number);

}  // namespace platform

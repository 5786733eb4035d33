#pragma once

#include <cstdint>
#include <string_view>

namespace quill {

/// Seconds since 1970 of "2024/5/31 18:30:00" or "5/31/2024 18:30:00"; the time or its seconds may
/// be left out. A zone may follow, as in "GMT-0700", else the device's own holds. 0 for any other
/// text.
std::uint32_t readDate(std::string_view text);

/// The same for the dates of content tables, which are all meant seven hours behind UTC.
std::uint32_t readContentDate(std::string_view text);

}  // namespace quill

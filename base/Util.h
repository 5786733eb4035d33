#pragma once

#include <string>

namespace quill {

namespace NumberUtil {
/// 1234567 as "1,234,567".
std::string commas(long long number);
}  // namespace NumberUtil

}  // namespace quill

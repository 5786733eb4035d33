#pragma once

#include <string>
#include <vector>

#include "platform/data/Geometry.h"
#include "platform/data/Random.h"

namespace quill {

/// The names of the places by which display objects are docked and pivoted.
namespace Dock {
inline constexpr const char* UPPER_LEFT = "upper_left";
inline constexpr const char* UPPER_CENTER = "upper_center";
inline constexpr const char* UPPER_RIGHT = "upper_right";
inline constexpr const char* CENTER_LEFT = "center_left";
inline constexpr const char* CENTER = "center";
inline constexpr const char* CENTER_RIGHT = "center_right";
inline constexpr const char* BOTTOM_LEFT = "bottom_left";
inline constexpr const char* BOTTOM_CENTER = "bottom_center";
inline constexpr const char* BOTTOM_RIGHT = "bottom_right";
inline constexpr const char* TRUE_ZERO = "true_zero";
}  // namespace Dock

namespace NumberUtil {
/// 1234567 as "1,234,567".
std::string commas(long long number);
}  // namespace NumberUtil

namespace MathUtil {
double distance(platform::Point a, platform::Point b);

/// Any element of the list; a default one when it is empty.
template <class Element>
Element randomFromList(const std::vector<Element>& list, platform::Random& random) {
    return list.empty() ? Element() : list[random.below(list.size())];
}
}  // namespace MathUtil

}  // namespace quill

#pragma once

#include <string>
#include <vector>

#include "platform/data/Geometry.h"
#include "platform/data/Random.h"

namespace quill {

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

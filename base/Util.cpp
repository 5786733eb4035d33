#include "base/Util.h"

#include <cmath>

namespace quill {

std::string NumberUtil::commas(long long number) {
    std::string text = std::to_string(number);
    const std::size_t first = number < 0 ? 1 : 0;
    for (std::size_t place = text.size(); place > first + 3;) {
        place -= 3;
        text.insert(place, 1, ',');
    }
    return text;
}

double MathUtil::distance(platform::Point a, platform::Point b) {
    return std::hypot(a.x - b.x, a.y - b.y);
}

}  // namespace quill

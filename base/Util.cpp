/*
 * Writes whole numbers with thousands separators.
 */
#include "base/Util.h"

namespace quill {

std::string NumberUtil::commas(long long number) {
    std::string text = std::to_string(number);
    const std::size_t first = number < 0 ? 1 : 0;
    // From the right: -1234567 takes commas at 5 and 2.
    for (std::size_t place = text.size(); place > first + 3;) {
        place -= 3;
        text.insert(place, 1, ',');
    }
    return text;
}

}  // namespace quill

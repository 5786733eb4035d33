/*
 * Searches the flags of the whole board, stopping at the first set one unless they are to be
 * counted.
 */
#include "rules/state/map/BooleanMap2D.h"

#include <algorithm>

namespace quill {

bool BooleanMap2D::hasAnyActive() const {
    return std::find(flags_.begin(), flags_.end(), true) != flags_.end();
}

std::size_t BooleanMap2D::count() const {
    return static_cast<std::size_t>(std::count(flags_.begin(), flags_.end(), true));
}

}  // namespace quill

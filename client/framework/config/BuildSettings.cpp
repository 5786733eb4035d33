#include "client/framework/config/BuildSettings.h"

#include <algorithm>
#include <boost/algorithm/string/predicate.hpp>

#include "base/ClassInfo.h"

namespace quill {

INJECTABLE(BuildSettings)

bool isListed(std::string_view name, const std::vector<std::string>& lowerCaseNames) {
    return std::ranges::any_of(lowerCaseNames,
                               [name](const auto& other) { return boost::iequals(name, other); });
}

}  // namespace quill

#include "framework/app/localConfig/BuildSettings.h"

#include <algorithm>
#include <cctype>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(BuildSettings)

bool isListed(std::string_view name, const std::vector<std::string>& lowerCaseNames) {
    std::string lower(name);
    std::ranges::transform(lower, lower.begin(), [](unsigned char c) { return std::tolower(c); });
    return std::ranges::count(lowerCaseNames, lower) > 0;
}

}  // namespace client

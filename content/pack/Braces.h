#pragma once

#include <map>
#include <string>

namespace pack {

/// What the {names} in a source stand for.
using Values = std::map<std::string, std::string>;

/// Fills in {names}, from `own` or else from `common`, and sums such as {width/2-4}, which are
/// reckoned from left to right. Throws one sentence when something stands for nothing.
std::string fillBraces(std::string text, const Values& own, const Values& common = {});

}  // namespace pack

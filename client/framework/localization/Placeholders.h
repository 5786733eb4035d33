#pragma once

#include <string>
#include <vector>

namespace quill {

/// Puts the values in the places marked "#*", from the left. Places without a value stay as they
/// are.
std::string fillPlaceholders(std::string text, const std::vector<std::string>& values);

}  // namespace quill

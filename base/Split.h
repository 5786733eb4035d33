#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace quill {

/// The parts between the separators, untrimmed; none for an empty text.
std::vector<std::string> split(std::string_view text, char separator);

/// Whether one of these parts is exactly the given one.
bool hasPart(std::string_view text, char separator, std::string_view part);

}  // namespace quill

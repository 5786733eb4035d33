#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/data/Result.h"

namespace apps {

using Words = std::vector<std::string>;

/// The words of a line. Quotation marks hold blanks together; between them \n is a new line and a
/// backslash takes the next character as it is.
platform::Result<Words> splitWords(std::string_view line);
/// Writes a text so that splitWords() reads it as one word.
std::string quote(std::string_view text);
std::string join(const Words& words);

std::optional<double> toNumber(std::string_view word);

}  // namespace apps

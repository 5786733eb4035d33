#pragma once

#include <string>
#include <string_view>

namespace server {

/// What a client has written, in a form that can stand in a line of the log: short, without control
/// characters, and without anything that looks like a token.
std::string forLog(std::string_view text, std::size_t longest = 60);

/// Where two texts part: a stretch of each, in the same form.
std::string difference(std::string_view one, std::string_view other);

}  // namespace server

#pragma once

#include <cstddef>
#include <string>

#include "platform/data/Bytes.h"
#include "platform/data/JsonFwd.h"
#include "platform/data/Result.h"

namespace quill {

/// How requests and replies of the game's HTTP API travel, for both ends.

inline constexpr std::size_t LARGEST_VARS = 8 << 20;
/// Compressed or not. A content version with all its texts stays far below.
inline constexpr std::size_t LARGEST_REPLY = 10 << 20;

/// The body of a POST.
platform::Bytes encodeVars(const json::object& vars);
platform::Result<json::object> decodeVars(platform::BytesView body,
                                          std::size_t longest = LARGEST_VARS);

platform::Bytes encodeReply(std::string_view text);
/// The reply's text, whether or not it came compressed.
std::string decodeReply(platform::BytesView body);

}  // namespace quill

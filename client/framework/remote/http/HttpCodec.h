#pragma once

#include <string>

#include "platform/data/Bytes.h"
#include "platform/data/JsonFwd.h"
#include "platform/data/Result.h"

namespace client {

/// How requests and replies of the game's HTTP API travel, for both ends.

/// The body of a POST.
platform::Bytes encodeVars(const json::object& vars);
platform::Result<json::object> decodeVars(platform::BytesView body);

platform::Bytes encodeReply(std::string_view text);
/// The reply's text, whether or not it came compressed.
std::string decodeReply(platform::BytesView body);

}  // namespace client

#pragma once

#include <string>
#include <string_view>

#include "platform/data/Bytes.h"
#include "platform/data/Result.h"

namespace platform {

/// RFC 4648 with padding, without line breaks.
std::string toBase64(BytesView bytes);
Result<Bytes> fromBase64(std::string_view text);

std::string toHex(BytesView bytes);  // lower case
Result<Bytes> fromHex(std::string_view text);

bool isUtf8(BytesView bytes);
/// The code points of a UTF-8 text; damaged bytes give U+FFFD.
std::u32string toCodePoints(std::string_view text);
std::string toUtf8(std::u32string_view codePoints);

std::string latin1ToUtf8(BytesView bytes);
/// JSON text for a server that reads ISO-8859-1: what lies above U+00FF becomes a JSON escape, all
/// else one byte a character.
Bytes jsonToLatin1(std::string_view utf8Json);

/// For the names and values of an address: letters, digits and "-_.~" stay, all else becomes %XX.
std::string encodeUrl(std::string_view text);
std::string decodeUrl(std::string_view text);

}  // namespace platform

/*
 * Packs request variables as prefixed JSON in ISO-8859-1 and replies as plain text, both
 * compressed, and unpacks them again.
 */
#include "wire/HttpCodec.h"

#include "platform/data/Deflate.h"
#include "platform/data/Encoding.h"
#include "platform/data/Json.h"

namespace quill {

namespace {

constexpr std::string_view PREFIX = "vars=";

}  // namespace

platform::Bytes encodeVars(const json::object& vars) {
    return platform::deflate(std::string(PREFIX) +
                             platform::jsonToLatin1(platform::writeJson(vars)));
}

platform::Result<json::object> decodeVars(platform::BytesView body, std::size_t longest) {
    auto bytes = platform::inflate(body, longest);
    if (!bytes) return bytes.error();
    if (!bytes->starts_with(PREFIX)) return platform::Error{"no variables in the request"};
    // The limit is passed on as well: an é grows from one byte to two in UTF-8, so the text can
    // exceed it though the inflated bytes did not.
    auto vars = platform::parseJson(platform::latin1ToUtf8(bytes->substr(PREFIX.size())), longest);
    if (!vars) return vars.error();
    if (!vars->is_object()) return platform::Error{"the request's variables are no object"};
    return std::move(vars->get_object());
}

platform::Bytes encodeReply(std::string_view text) { return platform::deflate(text); }

std::string decodeReply(platform::BytesView body) {
    // Any failure to inflate means an uncompressed reply here, so the body is handed back as it
    // came and no error is reported.
    auto text = platform::inflate(body, LARGEST_REPLY);
    return text ? std::move(*text) : std::string(body);
}

}  // namespace quill

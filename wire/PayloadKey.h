#pragma once

namespace quill {

/// The key of enciphered messages, unless the settings of client and server name another.
inline constexpr const char* PAYLOAD_KEY = "hJ4mQz7Lw2VbX9tRk5NcY8pGs3DfA6uE";

}  // namespace quill

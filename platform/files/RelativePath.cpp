/*
 * Brings relative paths to one spelling, so that a//./b/ and a/b name the same file.
 */
#include "platform/files/RelativePath.h"

#include <cerrno>

namespace platform {

Result<std::string> plainPath(std::string_view path) {
    // The length is given because a plain "\0" would make an empty view, which is found in every
    // path.
    constexpr std::string_view NUL("\0", 1);
    if (path.starts_with('/')) return Error{"an absolute path", EINVAL};
    if (path.find(NUL) != path.npos) return Error{"a path with a zero byte", EINVAL};
    std::string plain;
    while (!path.empty()) {
        const std::string_view name = path.substr(0, path.find('/'));
        // The last name has no slash after it to remove.
        path.remove_prefix(std::min(name.size() + 1, path.size()));
        if (name == "..") return Error{"a path that leads out of its place", EINVAL};
        if (name.empty() || name == ".") continue;
        if (!plain.empty()) plain += '/';
        plain += name;
    }
    return plain;
}

}  // namespace platform

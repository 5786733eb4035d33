/*
 * Keeps whole files in a sorted map from plain path to content. Folders aren't stored: one exists
 * as long as some file's path leads through it, and list() derives it from the paths. write() uses
 * this to refuse what a disk would refuse as well.
 */
#include "platform/files/MemoryFiles.h"

#include <cerrno>
#include <set>
#include <system_error>

#include "platform/files/RelativePath.h"

namespace platform {

namespace {

Error systemError(int code) { return {std::generic_category().message(code), code}; }

}  // namespace

bool MemoryFiles::exists(std::string_view path) const {
    const auto plain = plainPath(path);
    return plain && files_.contains(*plain);
}

Result<Bytes> MemoryFiles::read(std::string_view path) const {
    const auto plain = plainPath(path);
    if (!plain) return plain.error();
    const auto found = files_.find(*plain);
    if (found == files_.end()) return systemError(ENOENT);
    return found->second;
}

Done MemoryFiles::write(std::string_view path, BytesView content) {
    if (!failure_.text.empty()) return failure_;
    const auto plain = plainPath(path);
    if (!plain) return plain.error();
    // Something lies below this path, so it is a folder: with a/b stored, a can't become a file.
    if (!list(path).empty()) return systemError(EISDIR);
    // The reverse case: for a/b/c this looks up a and then a/b, and neither may be a file.
    for (auto slash = plain->find('/'); slash != plain->npos; slash = plain->find('/', slash + 1)) {
        if (files_.contains(plain->substr(0, slash))) return systemError(ENOTDIR);
    }
    files_.insert_or_assign(*plain, Bytes(content));
    return done();
}

Done MemoryFiles::remove(std::string_view path) {
    const auto plain = plainPath(path);
    if (!plain) return plain.error();
    files_.erase(*plain);
    return done();
}

std::vector<std::string> MemoryFiles::list(std::string_view folder) const {
    const auto plain = plainPath(folder);
    if (!plain) return {};
    const std::string before = plain->empty() ? "" : *plain + '/';
    std::set<std::string> names;
    // Paths that begin alike are neighbours in the map, so the first that differs ends the search.
    for (auto file = files_.lower_bound(before); file != files_.end(); ++file) {
        if (!file->first.starts_with(before)) break;
        const std::string_view rest = std::string_view(file->first).substr(before.size());
        // Files a/c/d and a/c/e both give c for folder a; the set keeps it once.
        names.emplace(rest.substr(0, rest.find('/')));
    }
    return {names.begin(), names.end()};
}

}  // namespace platform

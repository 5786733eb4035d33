/*
 * Keeps files below one root folder on disk. Each operation first has its path checked and
 * resolved by locate(), which refuses what lies outside the root, and works on the resolved place
 * from then on. Writing goes through a temporary file in the root: it is filled and synced, then
 * renamed over the target, and at last the target's folder is synced. Temporary files that a crash
 * left behind are removed when the next object is made for the root.
 */
#include "platform/files/DiskFiles.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <system_error>

#include "platform/files/RelativePath.h"

namespace fs = std::filesystem;

namespace platform {

namespace {

// New content grows under such a name in the root, until it takes the place of the old.
constexpr std::string_view UNFINISHED = ".unfinished-";

Error systemError(int code) { return {std::generic_category().message(code), code}; }
Error lastError() { return systemError(errno); }

// Owns a descriptor and closes it at the end of the scope. A negative one stands for a failed open
// and is left alone.
class OpenFile {
public:
    explicit OpenFile(int descriptor) : descriptor_(descriptor) {}
    ~OpenFile() {
        if (descriptor_ >= 0) ::close(descriptor_);
    }
    OpenFile(const OpenFile&) = delete;
    OpenFile& operator=(const OpenFile&) = delete;

    explicit operator bool() const { return descriptor_ >= 0; }
    int get() const { return descriptor_; }

private:
    int descriptor_;
};

// Where the path leads, links followed.
Result<fs::path> locate(const fs::path& root, std::string_view path) {
    const auto plain = plainPath(path);
    if (!plain) return plain.error();
    std::error_code error;
    const fs::path place = fs::weakly_canonical(root, error);
    if (error) return systemError(error.value());
    if (plain->empty()) return place;
    // Only the part of the path that exists has its links resolved, so a file that is yet to be
    // written can be located too.
    fs::path file = fs::weakly_canonical(place / *plain, error);
    if (error) return systemError(error.value());
    // The separator at the end matters: without it, a root of /data/app would also accept
    // /data/app2/x.
    if (!file.native().starts_with((place / "").native())) {
        return Error{"a link that leads out of its place", EINVAL};
    }
    return file;
}

// Without this a power cut may bring the folder back as it was, which would do no harm but to the
// latest change; so there is nothing to report when it fails.
void syncFolder(const fs::path& folder) {
    const OpenFile file(::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC));
    if (file) ::fsync(file.get());
}

Done makeFolder(const fs::path& folder) {
    std::error_code error;
    if (fs::is_directory(folder, error)) return done();
    // Goes up until a folder exists, then makes the missing ones from the top down. The file
    // system's root has no relative path and ends the climb.
    if (folder.has_relative_path()) {
        if (const Done above = makeFolder(folder.parent_path()); !above) return above;
    }
    // Another process may have made the folder since the check above, which is as good.
    if (::mkdir(folder.c_str(), 0700) != 0 && errno != EEXIST) return lastError();
    syncFolder(folder.parent_path());
    return done();
}

Done fill(const OpenFile& file, BytesView content) {
    while (!content.empty()) {
        // One call may take only a part of the bytes, or none when a signal interrupts it; the
        // loop goes on with the rest.
        const ssize_t written = ::write(file.get(), content.data(), content.size());
        if (written >= 0) {
            content.remove_prefix(written);
        } else if (errno != EINTR) {
            return lastError();
        }
    }
    // The content must be on the disk before the rename, or a power cut could leave the new name
    // with incomplete content.
    return ::fsync(file.get()) == 0 ? done() : lastError();
}

void removeWhatACrashLeft(const fs::path& root) {
    // A younger one may be in the hands of another process.
    const auto old = fs::file_time_type::clock::now() - std::chrono::minutes(1);
    std::error_code error;
    for (fs::directory_iterator file(root, error), end; !error && file != end;
         file.increment(error)) {
        if (!file->path().filename().native().starts_with(UNFINISHED)) continue;
        std::error_code gone;
        // When the time can't be read, the call returns the earliest time there is, which would
        // pass for old; hence the second check.
        if (file->last_write_time(gone) < old && !gone) fs::remove(file->path(), gone);
    }
}

}  // namespace

// The absolute path keeps the root in place when the process changes its working directory later.
DiskFiles::DiskFiles(fs::path root) : root_(fs::absolute(root)) { removeWhatACrashLeft(root_); }

bool DiskFiles::exists(std::string_view path) const {
    const auto file = locate(root_, path);
    std::error_code error;
    return file && fs::is_regular_file(*file, error);
}

Result<Bytes> DiskFiles::read(std::string_view path) const {
    const auto place = locate(root_, path);
    if (!place) return place.error();
    const OpenFile file(::open(place->c_str(), O_RDONLY | O_CLOEXEC));
    struct stat about {};
    if (!file || ::fstat(file.get(), &about) != 0) return lastError();
    // Opening a folder for reading succeeds, so the kind of file has to be checked here.
    if (!S_ISREG(about.st_mode)) return systemError(EISDIR);
    Bytes content(about.st_size, '\0');
    std::size_t size = 0;
    while (size < content.size()) {
        const ssize_t count = ::read(file.get(), content.data() + size, content.size() - size);
        // The file has become shorter since its size was taken; what was read so far is the
        // content.
        if (count == 0) break;
        if (count < 0 && errno != EINTR) return lastError();
        // An interrupted read returns -1, which must count as zero bytes before the next try.
        size += std::max<ssize_t>(count, 0);
    }
    content.resize(size);
    return content;
}

Done DiskFiles::write(std::string_view path, BytesView content) {
    const auto place = locate(root_, path);
    if (!place) return place.error();
    if (const Done made = makeFolder(place->parent_path()); !made) return made;

    // A rename replaces its target in one step, but only within one file system; so the file
    // starts in the root and not in a general temporary folder.
    std::string unfinished = root_ / (std::string(UNFINISHED) + "XXXXXX");
    const OpenFile file(::mkostemp(unfinished.data(), O_CLOEXEC));
    if (!file) return lastError();
    Done result = fill(file, content);
    // The error is taken here, before unlink() can change errno.
    if (result && ::rename(unfinished.c_str(), place->c_str()) != 0) result = lastError();
    if (!result) {
        ::unlink(unfinished.c_str());
        return result;
    }
    syncFolder(place->parent_path());
    return done();
}

Done DiskFiles::remove(std::string_view path) {
    const auto place = locate(root_, path);
    if (!place) return place.error();
    if (::unlink(place->c_str()) == 0 || errno == ENOENT) return done();
    return lastError();
}

std::vector<std::string> DiskFiles::list(std::string_view folder) const {
    const auto place = locate(root_, folder);
    if (!place) return {};
    std::vector<std::string> names;
    std::error_code error;
    // A folder that is missing or can't be opened sets the error at once, so the loop doesn't run
    // and the list stays empty.
    for (fs::directory_iterator file(*place, error), end; !error && file != end;
         file.increment(error)) {
        const std::string name = file->path().filename();
        if (!name.starts_with(UNFINISHED)) names.push_back(name);
    }
    std::sort(names.begin(), names.end());
    return names;
}

}  // namespace platform

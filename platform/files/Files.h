#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/data/Bytes.h"
#include "platform/data/Result.h"

namespace platform {

/// One of the places where files lie: the private storage, the cache, or the packaged files. Paths
/// are relative, with "/" between the names; absolute ones and those with ".." are refused, as are
/// links that lead out of the place.
class Files {
public:
    virtual ~Files() = default;

    virtual bool exists(std::string_view path) const = 0;
    virtual Result<Bytes> read(std::string_view path) const = 0;
    /// Replaces the whole content and makes the folders on the way. After a failure, or a crash at
    /// any moment, the old content is still there, whole.
    virtual Done write(std::string_view path, BytesView content) = 0;
    /// Removing what isn't there succeeds.
    virtual Done remove(std::string_view path) = 0;
    /// The names of the files and folders in the folder, sorted; none when there is no such folder.
    virtual std::vector<std::string> list(std::string_view folder) const = 0;
};

}  // namespace platform

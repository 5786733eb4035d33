#pragma once

#include <string>

#include "base/Inject.h"
#include "platform/data/Result.h"

namespace platform {
class Files;
}

namespace quill {

class IFileStorage;

/// The packaged files, which the start-up maps.
struct PackagedFiles {
    platform::Files& files;
};

/// Reads the files of assets: a downloaded one, if there is one at the path, else the packaged one.
class AssetFiles {
public:
    platform::Result<std::string> read(const std::string& path);
    const platform::Files& packaged() const;

private:
    Inject<IFileStorage> downloaded_;
    Inject<PackagedFiles> packaged_;
};

}  // namespace quill

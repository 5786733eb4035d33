#include "client/framework/assets/AssetFiles.h"

#include "client/framework/storage/IFileStorage.h"
#include "platform/files/Files.h"

namespace quill {

INJECTABLE(PackagedFiles)
INJECTABLE(AssetFiles)

platform::Result<std::string> AssetFiles::read(const std::string& path) {
    if (downloaded_->hasFile(path)) {
        if (auto data = downloaded_->getFileData(path)) return std::move(*data);
    }
    return packaged_->files.read(path);
}

const platform::Files& AssetFiles::packaged() const { return packaged_->files; }

}  // namespace quill

#pragma once

#include <filesystem>

#include "platform/files/Files.h"

namespace platform {

/// Files on disk. The folder is made when the first file is written, readable for its owner only.
class DiskFiles : public Files {
public:
    explicit DiskFiles(std::filesystem::path root);

    bool exists(std::string_view path) const override;
    Result<Bytes> read(std::string_view path) const override;
    Done write(std::string_view path, BytesView content) override;
    Done remove(std::string_view path) override;
    std::vector<std::string> list(std::string_view folder) const override;

    const std::filesystem::path& root() const { return root_; }

private:
    std::filesystem::path root_;
};

}  // namespace platform

#pragma once

#include <functional>
#include <map>
#include <string>
#include <utility>

#include "platform/files/Files.h"

namespace platform {

/// Files that live as long as the object, for tests and for clients without a disk.
class MemoryFiles : public Files {
public:
    bool exists(std::string_view path) const override;
    Result<Bytes> read(std::string_view path) const override;
    Done write(std::string_view path, BytesView content) override;
    Done remove(std::string_view path) override;
    std::vector<std::string> list(std::string_view folder) const override;

    /// Makes every write fail with this error, as a full disk does; an empty text ends it.
    void failWrites(Error error) { failure_ = std::move(error); }

private:
    std::map<std::string, Bytes, std::less<>> files_;
    Error failure_;
};

}  // namespace platform

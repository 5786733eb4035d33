#pragma once

#include <functional>
#include <optional>
#include <string_view>

#include "platform/data/Bytes.h"

namespace quill {

/// Downloaded files by relative path.
class IFileStorage {
public:
    virtual ~IFileStorage() = default;

    /// The file is there at once; when it has been written, or can't be, the callback hears that.
    virtual void save(std::string_view fileName, platform::Bytes data,
                      std::function<void(bool)> resultCallback = {}) = 0;
    virtual std::optional<platform::Bytes> getFileData(std::string_view fileName) = 0;
    virtual bool hasFile(std::string_view fileName) = 0;
    virtual void remove(std::string_view fileName) = 0;
};

}  // namespace quill

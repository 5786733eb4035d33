#pragma once

#include <optional>
#include <string_view>

#include "platform/data/Bytes.h"

namespace client {

/// Downloaded files by relative path.
class IFileStorage {
public:
    virtual ~IFileStorage() = default;

    virtual void save(std::string_view fileName, platform::Bytes data) = 0;
    virtual std::optional<platform::Bytes> getFileData(std::string_view fileName) = 0;
    virtual bool hasFile(std::string_view fileName) = 0;
    virtual void remove(std::string_view fileName) = 0;
};

}  // namespace client

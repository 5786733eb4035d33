#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace quill {

/// Short texts that nobody else shall read, enciphered on disk.
class ISafeLocalStorage {
public:
    virtual ~ISafeLocalStorage() = default;

    /// The account prefix counts when it isn't empty.
    virtual void setPrefix(const std::string& prefix, const std::string& authPrefix) = 0;
    virtual bool isReady() const = 0;
    /// False when it could not be written.
    virtual bool save(std::string_view key, std::string_view text) = 0;
    virtual std::optional<std::string> get(std::string_view key) = 0;
    virtual void clear(std::string_view key) = 0;
};

}  // namespace quill

#pragma once

#include <filesystem>
#include <string_view>
#include <vector>

#include "base/Received.h"

namespace spdlog {
class logger;
}

namespace server {

/// A list in a JSON file with which whoever runs the server rules it. It lies in the server's
/// folder and is read anew when it has changed.
class OwnersFile {
public:
    /// Without a folder there never is one.
    OwnersFile(const std::filesystem::path& folder, std::string_view name, spdlog::logger& log);

    /// Nothing without a file. One that can't be read changes nothing.
    const std::vector<quill::Received>& read();
    /// Whether the next read() will find something else than the last one.
    bool hasChanged() const;

private:
    using Time = std::filesystem::file_time_type;

    Time changedAt() const;

    std::filesystem::path path_;
    spdlog::logger& log_;
    Time readAt_ = Time::min();
    std::vector<quill::Received> entries_;
};

}  // namespace server

#include "server/storage/OwnersFile.h"

#include <spdlog/spdlog.h>

#include <fstream>
#include <iterator>

namespace server {

OwnersFile::OwnersFile(const std::filesystem::path& folder, std::string_view name,
                       spdlog::logger& log)
    : path_(folder.empty() ? folder : folder / name), log_(log) {}

OwnersFile::Time OwnersFile::changedAt() const {
    std::error_code error;
    const Time time = std::filesystem::last_write_time(path_, error);
    return error ? Time::min() : time;
}

bool OwnersFile::hasChanged() const { return changedAt() != readAt_; }

const json::value& OwnersFile::read() {
    const Time time = changedAt();
    if (time == readAt_) return content_;
    readAt_ = time;
    if (time == Time::min()) {
        content_ = nullptr;
        return content_;
    }
    std::ifstream file(path_, std::ios::binary);
    auto content = platform::parseJson(std::string(std::istreambuf_iterator<char>(file), {}));
    if (content) {
        content_ = std::move(*content);
        log_.info("{} is read", path_.string());
    } else {
        log_.error("{} can't be read: {}", path_.string(), content.error().text);
    }
    return content_;
}

}  // namespace server

#include "server/storage/OwnersFile.h"

#include <spdlog/spdlog.h>

#include <fstream>
#include <iterator>

#include "platform/data/Json.h"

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

const std::vector<quill::Received>& OwnersFile::read() {
    const Time time = changedAt();
    if (time == readAt_) return entries_;
    readAt_ = time;
    if (time == Time::min()) {
        entries_.clear();
        return entries_;
    }
    std::ifstream file(path_, std::ios::binary);
    auto content = platform::parseJson(std::string(std::istreambuf_iterator<char>(file), {}));
    if (content) {
        entries_ = quill::Received({{"all", std::move(*content)}}).records("all");
        log_.info("{} is read", path_.string());
    } else {
        log_.error("{} can't be read: {}", path_.string(), content.error().text);
    }
    return entries_;
}

}  // namespace server

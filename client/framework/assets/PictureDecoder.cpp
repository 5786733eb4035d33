#include "client/framework/assets/PictureDecoder.h"

#include <chrono>

#include "client/framework/assets/AssetFiles.h"

namespace quill {

INJECTABLE(PictureDecoder)

bool PictureDecoder::prepare(const std::string& path) {
    if (!usesThreads) return true;
    if (const auto found = running_.find(path); found != running_.end()) {
        return found->second.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    }
    auto file = files_->read(path);
    if (!file) return true;  // take() tells why
    running_[path] = std::async(std::launch::async, [bytes = std::move(*file)]() -> Picture {
        return platform::decodePicture(bytes);
    });
    return false;
}

PictureDecoder::Picture PictureDecoder::take(const std::string& path) {
    if (auto running = running_.extract(path)) return running.mapped().get();
    const auto file = files_->read(path);
    return file ? platform::decodePicture(*file) : file.error();
}

}  // namespace quill

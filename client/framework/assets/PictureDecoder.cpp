#include "client/framework/assets/PictureDecoder.h"

#include <chrono>

#include "client/framework/assets/AssetFiles.h"

namespace quill {

INJECTABLE(PictureDecoder)

PictureDecoder::Picture PictureDecoder::decodeAnew(platform::BytesView file) {
    auto bitmap = platform::decodePicture(file);
    if (!bitmap) return bitmap.error();
    return std::make_shared<const platform::Bitmap>(std::move(*bitmap));
}

bool PictureDecoder::prepare(const std::string& path) {
    if (!usesThreads) return true;
    if (const auto found = running_.find(path); found != running_.end()) {
        return found->second.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    }
    auto file = files_->read(path);
    if (!file) return true;  // take() tells why
    running_[path] = std::async(
        std::launch::async, [decode = decode, bytes = std::move(*file)] { return decode(bytes); });
    return false;
}

PictureDecoder::Picture PictureDecoder::take(const std::string& path) {
    if (auto running = running_.extract(path)) return running.mapped().get();
    const auto file = files_->read(path);
    return file ? decode(*file) : file.error();
}

}  // namespace quill

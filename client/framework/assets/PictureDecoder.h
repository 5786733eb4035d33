#pragma once

#include <functional>
#include <future>
#include <map>
#include <memory>
#include <string>

#include "base/Inject.h"
#include "platform/display/Texture.h"

namespace quill {

class AssetFiles;

/// Reads pictures and, where time passes as outside, decodes them beside the game: a large one
/// takes longer than a frame.
class PictureDecoder {
public:
    using Picture = platform::Result<std::shared_ptr<const platform::Bitmap>>;

    static Picture decodeAnew(platform::BytesView file);

    /// False as long as the picture isn't ready; ask again then.
    bool prepare(const std::string& path);
    /// Waits for a picture that is on its way, or decodes it here.
    Picture take(const std::string& path);

    bool usesThreads = false;
    /// Clients in one program can share what they have decoded.
    std::function<Picture(platform::BytesView file)> decode = decodeAnew;

private:
    Inject<AssetFiles> files_;
    std::map<std::string, std::future<Picture>> running_;
};

}  // namespace quill

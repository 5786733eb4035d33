#pragma once

#include <functional>

#include "platform/display/Texture.h"

namespace platform {

/// What is to be known of a picture that was packed.
struct PackedPicture {
    bool opaque = true;
    /// The middle of three by three white pixels; x is -1 when none were found.
    struct {
        int x = -1;
        int y = -1;
    } white;
};

/// Takes some rows of the picture, from the one numbered `y` on.
using UploadRows = std::function<void(int y, int rows, const char* pixels)>;

/// Gives the pixels as they are uploaded: colours multiplied by alpha, in the texture's own format.
/// They come by few rows at a time, since fresh memory for all of them takes longer than a frame.
PackedPicture pack(const Bitmap& bitmap, TextureFormat format, const UploadRows& upload);

}  // namespace platform

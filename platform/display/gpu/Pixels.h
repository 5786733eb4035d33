#pragma once

#include "platform/display/Texture.h"

namespace platform {

/// Pixels as they are uploaded: colours multiplied by alpha, in the texture's own format.
struct PackedPixels {
    Bytes bytes;
    bool opaque = true;
    /// The middle of three by three white pixels; x is -1 when none were found.
    struct {
        int x = -1;
        int y = -1;
    } white;
};

PackedPixels pack(const Bitmap& bitmap, TextureFormat format);

}  // namespace platform

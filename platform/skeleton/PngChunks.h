#pragma once

#include <string_view>

#include "platform/data/Bytes.h"
#include "platform/data/Result.h"

namespace platform {

struct PngSize {
    int width = 0;
    int height = 0;
};

struct PngChunks {
    PngSize size;
    BytesView content;  // of the chunk that was asked for; lies in the file's bytes
};

/// Walks through the whole file, so that a cut or changed one is found before anything is made of
/// it, and finds the first chunk of the type.
Result<PngChunks> readPngChunks(BytesView file, std::string_view type);

}  // namespace platform

#pragma once

#include <unordered_map>

#include "client/framework/assets/PictureDecoder.h"

namespace test {

/// Lets all clients of a program decode each picture once: that takes longer than most tests.
inline void sharePictures(quill::PictureDecoder& decoder) {
    decoder.decode = [](platform::BytesView file) {
        static std::unordered_map<platform::Bytes, quill::PictureDecoder::Picture> known;
        const platform::Bytes key(file);
        const auto found = known.find(key);
        if (found != known.end()) return found->second;
        return known.emplace(key, quill::PictureDecoder::decodeAnew(file)).first->second;
    };
}

}  // namespace test

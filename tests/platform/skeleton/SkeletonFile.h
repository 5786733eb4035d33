#pragma once

#include <gtest/gtest.h>
#include <zlib.h>

#include <string>
#include <string_view>

#include "platform/data/Deflate.h"
#include "platform/display/Texture.h"

namespace platform::test {

/// Two pictures of 20 x 20 on an atlas: "red" left, "blue" right, each with its pivot in the
/// middle. "arm" hangs on "body", which lies in front of it; nothing hangs on "root" and "hand".
inline const std::string FIGURE = R"({
  "regions": [
    {"name": "red", "x": 2, "y": 2, "width": 20, "height": 20,
     "frameX": 0, "frameY": 0, "frameWidth": 20, "frameHeight": 20, "pivotX": 10, "pivotY": 10},
    {"name": "blue", "x": 24, "y": 2, "width": 20, "height": 20,
     "frameX": 0, "frameY": 0, "frameWidth": 20, "frameHeight": 20, "pivotX": 10, "pivotY": 10}
  ],
  "bones": [
    {"name": "root", "parent": "", "x": 0, "y": 0, "rotation": 0, "scaleX": 1, "scaleY": 1, "alpha": 1},
    {"name": "body", "parent": "root", "x": 50, "y": 50, "rotation": 0, "scaleX": 1, "scaleY": 1, "alpha": 1},
    {"name": "arm", "parent": "body", "x": 30, "y": 0, "rotation": 0, "scaleX": 1, "scaleY": 1, "alpha": 0.5},
    {"name": "hand", "parent": "arm", "x": 5, "y": 0, "rotation": 0, "scaleX": 1, "scaleY": 1, "alpha": 1}
  ],
  "slots": [{"bone": "arm", "region": "blue"}, {"bone": "body", "region": "red"}],
  "clips": [
    {"name": "idle", "length": 1, "plays": 0, "tracks": [
      {"bone": "body", "property": "x", "keys": [[0, 50, "linear"], [1, 60, "linear"]]}]},
    {"name": "attack", "length": 0.5, "plays": 2, "tracks": [
      {"bone": "arm", "property": "rotation", "keys": [[0, 0, "hold"], [0.25, 1, "linear"], [0.5, 3, "linear"]]},
      {"bone": "body", "property": "y", "keys": [[0.1, 40, "linear"]]}]},
    {"name": "blink", "length": 0.00001, "plays": 0, "tracks": []}
  ],
  "defaultClip": "idle"
})";

/// The text with the first `from` changed.
inline std::string replaced(std::string text, std::string_view from, std::string_view to) {
    const auto place = text.find(from);
    EXPECT_NE(place, text.npos) << from;
    return text.replace(place, from.size(), to);
}

inline Bytes bigEndian(std::uint32_t number) {
    Bytes bytes;
    for (int shift = 24; shift >= 0; shift -= 8) bytes += static_cast<char>(number >> shift);
    return bytes;
}

inline Bitmap figurePicture() {
    Bitmap picture{46, 24, Bytes(46 * 24 * 4, '\0')};
    for (int y = 2; y < 22; ++y) {
        for (int x = 0; x < 20; ++x) {
            picture.pixels.replace((y * 46 + x + 2) * 4, 4, "\xFF\0\0\xFF", 4);
            picture.pixels.replace((y * 46 + x + 24) * 4, 4, "\0\0\xFF\xFF", 4);
        }
    }
    return picture;
}

/// A skeleton file as the content tool writes it.
inline Bytes skeletonFile(const std::string& description) {
    const Bytes content = "skEl" + deflate(description);
    const auto checksum =
        crc32_z(0, reinterpret_cast<const Bytef*>(content.data()), content.size());
    Bytes file = encodePng(figurePicture());
    constexpr std::size_t END_OF_HEADER = 33;
    file.insert(END_OF_HEADER, bigEndian(static_cast<std::uint32_t>(content.size() - 4)) + content +
                                   bigEndian(static_cast<std::uint32_t>(checksum)));
    return file;
}

}  // namespace platform::test

/*
 * Walks the chunks of a PNG file, compares their checksums, and gives the picture's size with the
 * content of one wanted chunk. It succeeds on reaching IEND with that chunk found, and ignores
 * what follows. Nothing is copied, so the caller's bytes must outlive the result.
 */
#include "platform/skeleton/PngChunks.h"

#include <fmt/format.h>
#include <zlib.h>

#include <cstdint>
#include <optional>

namespace platform {

namespace {

constexpr std::string_view SIGNATURE = "\x89PNG\r\n\x1A\n";
constexpr std::size_t TYPE = 4;
constexpr std::size_t AROUND = 12;  // length, type and checksum
constexpr std::size_t HEADER = 13;

// The most significant byte comes first: 00 00 01 2C gives 300. The cast keeps bytes from 80 up
// from widening as negative numbers.
std::uint32_t readNumber(BytesView bytes) {
    std::uint32_t number = 0;
    for (const char byte : bytes.substr(0, 4))
        number = number << 8 | static_cast<std::uint8_t>(byte);
    return number;
}

bool isWhole(BytesView typeAndContent, std::uint32_t checksum) {
    const auto* bytes = reinterpret_cast<const Bytef*>(typeAndContent.data());
    return crc32_z(0, bytes, typeAndContent.size()) == checksum;
}

}  // namespace

Result<PngChunks> readPngChunks(BytesView file, std::string_view type) {
    if (!file.starts_with(SIGNATURE)) return Error{"not a PNG file"};
    PngChunks found;
    // Optional, so that an empty chunk still counts as found.
    std::optional<BytesView> content;
    for (BytesView rest = file.substr(SIGNATURE.size()); rest.size() >= AROUND;) {
        const std::size_t length = readNumber(rest);
        // Subtracts instead of adding, so that a huge length can't overflow; the loop's condition
        // keeps the difference from wrapping below zero.
        if (length > rest.size() - AROUND) break;
        // The checksum covers type and content but not the length: with a length of 13, these are
        // 17 of the chunk's 25 bytes.
        const BytesView chunk = rest.substr(4, TYPE + length);
        if (!isWhole(chunk, readNumber(rest.substr(8 + length))))
            return Error{fmt::format("wrong checksum at byte {}", rest.data() - file.data())};
        rest.remove_prefix(AROUND + length);

        const BytesView name = chunk.substr(0, TYPE);
        const BytesView inside = chunk.substr(TYPE);
        if (name == "IHDR" && length == HEADER)
            found.size = {static_cast<int>(readNumber(inside)),
                          static_cast<int>(readNumber(inside.substr(4)))};
        if (name == type && !content) content = inside;
        if (name != "IEND") continue;
        if (!content) return Error{fmt::format("a picture without \"{}\"", type)};
        found.content = *content;
        return found;
    }
    return Error{"the file is cut off"};
}

}  // namespace platform

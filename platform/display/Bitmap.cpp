#include <SDL_image.h>
#include <fmt/format.h>

#include <cstring>
#include <memory>
#include <optional>

#include "platform/display/Texture.h"

namespace platform {
namespace {

// No picture of ours comes near it, and a damaged header must not claim all memory.
constexpr int LARGEST_SIDE = 8192;
// No format packs even an empty picture as tightly.
constexpr double MOST_PIXELS_PER_BYTE = 10'000;

struct Size {
    int width = 0;
    int height = 0;
};

struct Format {
    const char* name;  // as the decoder calls it
    std::string_view signature;
    std::optional<Size> (*size)(BytesView file);
};

int byteAt(BytesView file, std::size_t index) {
    return index < file.size() ? static_cast<unsigned char>(file[index]) : 0;
}
int big16(BytesView file, std::size_t at) { return byteAt(file, at) << 8 | byteAt(file, at + 1); }
int little16(BytesView file, std::size_t at) {
    return byteAt(file, at) | byteAt(file, at + 1) << 8;
}

std::optional<Size> pngSize(BytesView file) {
    // The upper halves of both numbers stand for sides that are too large anyway.
    if (big16(file, 16) || big16(file, 20)) return Size{LARGEST_SIDE + 1, LARGEST_SIDE + 1};
    return Size{big16(file, 18), big16(file, 22)};
}

/// Skips blocks of up to 255 bytes each, which end with an empty one.
std::size_t afterBlocks(BytesView file, std::size_t at) {
    while (byteAt(file, at) > 0) at += 1 + static_cast<std::size_t>(byteAt(file, at));
    return at + 1;
}

std::size_t colorTableBytes(int flags) { return flags & 0x80 ? std::size_t(6) << (flags & 7) : 0; }

std::optional<Size> gifSize(BytesView file) {
    const Size size{little16(file, 6), little16(file, 8)};
    // The decoder makes room for each picture as large as it says to be, whatever the file's size.
    for (std::size_t at = 13 + colorTableBytes(byteAt(file, 10)); at < file.size();) {
        const int kind = byteAt(file, at);
        if (kind == ';') return size;
        if (kind == '!') {
            at = afterBlocks(file, at + 2);
        } else if (kind == ',') {
            if (little16(file, at + 1) + little16(file, at + 5) > size.width) break;
            if (little16(file, at + 3) + little16(file, at + 7) > size.height) break;
            at = afterBlocks(file, at + 11 + colorTableBytes(byteAt(file, at + 9)));
        } else {
            break;
        }
    }
    return std::nullopt;
}

std::optional<Size> jpegSize(BytesView file) {
    // A file that was cut off is filled up with grey by the decoder; only the end mark tells.
    if (file.substr(file.size() - std::min<std::size_t>(file.size(), 64)).rfind("\xFF\xD9") ==
        BytesView::npos) {
        return std::nullopt;
    }
    for (std::size_t at = 2; at + 9 < file.size() && byteAt(file, at) == 0xFF;) {
        const int kind = byteAt(file, at + 1);
        const bool isFrame =
            kind >= 0xC0 && kind <= 0xCF && kind != 0xC4 && kind != 0xC8 && kind != 0xCC;
        if (isFrame) return Size{big16(file, at + 7), big16(file, at + 5)};
        at += kind == 0xFF ? 1 : 2 + static_cast<std::size_t>(big16(file, at + 2));
    }
    return std::nullopt;
}

constexpr Format FORMATS[] = {
    {"PNG", "\x89PNG\r\n\x1A\n", pngSize},
    {"JPG", "\xFF\xD8\xFF", jpegSize},
    {"GIF", "GIF8", gifSize},
};

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

std::size_t SDLCALL append(SDL_RWops* stream, const void* data, std::size_t size,
                           std::size_t count) {
    static_cast<Bytes*>(stream->hidden.unknown.data1)
        ->append(static_cast<const char*>(data), size * count);
    return count;
}

}  // namespace

Result<Bitmap> decodePicture(BytesView file) {
    for (const Format& format : FORMATS) {
        if (!file.starts_with(format.signature)) continue;
        const auto size = format.size(file);
        if (!size || double(size->width) * size->height > MOST_PIXELS_PER_BYTE * file.size()) {
            return Error{"the picture is damaged"};
        }
        if (size->width > LARGEST_SIDE || size->height > LARGEST_SIDE) {
            return Error{"the picture is too large"};
        }
        SDL_RWops* stream = SDL_RWFromConstMem(file.data(), static_cast<int>(file.size()));
        Surface surface(IMG_LoadTyped_RW(stream, 1, format.name), SDL_FreeSurface);
        if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32) {
            surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
        }
        if (!surface) return Error{fmt::format("the picture can't be read: {}", SDL_GetError())};
        Bitmap bitmap{surface->w, surface->h, {}};
        const std::size_t row = std::size_t(4) * surface->w;
        bitmap.pixels.reserve(row * surface->h);
        for (int y = 0; y < surface->h; ++y) {
            bitmap.pixels.append(
                static_cast<const char*>(surface->pixels) + std::ptrdiff_t(y) * surface->pitch,
                row);
        }
        return bitmap;
    }
    return Error{"the file is no PNG, JPEG or GIF picture"};
}

Bytes encodePng(const Bitmap& bitmap) {
    Bytes file;
    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(
                              const_cast<char*>(bitmap.pixels.data()), bitmap.width, bitmap.height,
                              32, 4 * bitmap.width, SDL_PIXELFORMAT_RGBA32),
                          SDL_FreeSurface);
    SDL_RWops* stream = SDL_AllocRW();
    stream->type = SDL_RWOPS_UNKNOWN;
    stream->write = append;
    stream->hidden.unknown.data1 = &file;
    IMG_SavePNG_RW(surface.get(), stream, 0);
    SDL_FreeRW(stream);
    return file;
}

}  // namespace platform

#include <png.h>
// jpeglib.h leaves its own includes to us.
#include <jpeglib.h>

#include <cstdio>
#include <cstdlib>
#include <stdexcept>

#include "content/pack/Picture.h"

namespace pack {

namespace {

[[noreturn]] void onPngError(png_structp, png_const_charp text) { throw std::runtime_error(text); }

[[noreturn]] void onJpegError(j_common_ptr jpeg) {
    char text[JMSG_LENGTH_MAX];
    jpeg->err->format_message(jpeg, text);
    throw std::runtime_error(text);
}

void appendBytes(png_structp png, png_bytep bytes, png_size_t count) {
    static_cast<std::string*>(png_get_io_ptr(png))->append(reinterpret_cast<char*>(bytes), count);
}

void addChunk(png_structp png, png_infop info, const Chunk& chunk) {
    png_unknown_chunk unknown{};
    std::copy(chunk.type.begin(), chunk.type.end(), unknown.name);
    unknown.data = reinterpret_cast<png_bytep>(const_cast<char*>(chunk.bytes.data()));
    unknown.size = chunk.bytes.size();
    unknown.location = PNG_HAVE_IHDR;
    png_set_keep_unknown_chunks(png, PNG_HANDLE_CHUNK_ALWAYS, nullptr, 0);
    png_set_unknown_chunks(png, info, &unknown, 1);
}

}  // namespace

std::string toPng(const Picture& picture, const Chunk& chunk) {
    std::string file;
    png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, onPngError, nullptr);
    png_infop info = png_create_info_struct(png);
    png_set_write_fn(png, &file, appendBytes, nullptr);
    png_set_IHDR(png, info, picture.width(), picture.height(), 8, PNG_COLOR_TYPE_RGBA,
                 PNG_INTERLACE_NONE, PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
    if (!chunk.type.empty()) addChunk(png, info, chunk);
    png_write_info(png, info);
    for (int y = 0; y < picture.height(); ++y)
        png_write_row(png, reinterpret_cast<png_const_bytep>(picture.row(y)));
    png_write_end(png, nullptr);
    png_destroy_write_struct(&png, &info);
    return file;
}

std::string toJpeg(const Picture& picture, int quality) {
    jpeg_compress_struct jpeg{};
    jpeg_error_mgr errors{};
    jpeg.err = jpeg_std_error(&errors);
    errors.error_exit = onJpegError;
    jpeg_create_compress(&jpeg);
    unsigned char* bytes = nullptr;
    unsigned long size = 0;
    jpeg_mem_dest(&jpeg, &bytes, &size);
    jpeg.image_width = picture.width();
    jpeg.image_height = picture.height();
    jpeg.input_components = 4;
    jpeg.in_color_space = JCS_EXT_RGBX;
    jpeg_set_defaults(&jpeg);
    jpeg_set_quality(&jpeg, quality, TRUE);
    jpeg_start_compress(&jpeg, TRUE);
    for (int y = 0; y < picture.height(); ++y) {
        auto* row = reinterpret_cast<JSAMPROW>(const_cast<Pixel*>(picture.row(y)));
        jpeg_write_scanlines(&jpeg, &row, 1);
    }
    jpeg_finish_compress(&jpeg);
    jpeg_destroy_compress(&jpeg);
    std::string file(reinterpret_cast<char*>(bytes), size);
    std::free(bytes);
    return file;
}

}  // namespace pack

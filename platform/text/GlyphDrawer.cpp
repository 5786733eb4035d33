#include "platform/text/GlyphDrawer.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include <algorithm>
#include <cmath>
#include <map>
#include <string>

#include "platform/text/SystemFonts.h"

namespace platform {

namespace {

// Letters of thin fonts grow by this part of their size, to look like bold ones.
constexpr int BOLDER = 28;

constexpr std::uint32_t WHITE = 0xFFFFFF;
constexpr int FIXED = 64;  // FreeType counts in parts of a pixel

/// The part of each pixel that a shape covers.
struct Coverage {
    int left = 0, top = 0, width = 0, height = 0;
    Bytes parts;

    int at(int x, int y) const {
        if (x < 0 || y < 0 || x >= width || y >= height) return 0;
        return static_cast<unsigned char>(parts[static_cast<std::size_t>(y) * width + x]);
    }
};

Coverage coverageOf(FT_Glyph glyph) {
    // The rendered picture takes the place of a copy; the shape itself stays.
    FT_Glyph picture = glyph;
    if (FT_Glyph_To_Bitmap(&picture, FT_RENDER_MODE_NORMAL, nullptr, false)) return {};
    const auto* rendered = reinterpret_cast<FT_BitmapGlyph>(picture);
    const FT_Bitmap& bitmap = rendered->bitmap;
    Coverage coverage{rendered->left,
                      -rendered->top,
                      static_cast<int>(bitmap.width),
                      static_cast<int>(bitmap.rows),
                      {}};
    for (int y = 0; y < coverage.height; ++y) {
        const auto* row = reinterpret_cast<const char*>(bitmap.buffer + y * bitmap.pitch);
        coverage.parts.append(row, coverage.width);
    }
    FT_Done_Glyph(picture);
    return coverage;
}

void setPixel(Bitmap& bitmap, int x, int y, std::uint32_t rgb, int alpha) {
    char* pixel = &bitmap.pixels[(static_cast<std::size_t>(y) * bitmap.width + x) * 4];
    pixel[0] = static_cast<char>(rgb >> 16);
    pixel[1] = static_cast<char>(rgb >> 8);
    pixel[2] = static_cast<char>(rgb);
    pixel[3] = static_cast<char>(alpha);
}

/// The shape in one colour, smeared downwards by `drop` pixels.
DrawnGlyph paint(const Coverage& shape, int drop, std::uint32_t rgb) {
    if (shape.parts.empty()) return {};
    DrawnGlyph drawn{{shape.width, shape.height + drop, {}}, shape.left, shape.top};
    Bitmap& picture = drawn.picture;
    picture.pixels.resize(std::size_t(4) * picture.width * picture.height);
    for (int y = 0; y < picture.height; ++y) {
        for (int x = 0; x < picture.width; ++x) {
            int alpha = 0;
            for (int up = 0; up <= drop; ++up) alpha = std::max(alpha, shape.at(x, y - up));
            setPixel(picture, x, y, rgb, alpha);
        }
    }
    return drawn;
}

/// A coloured picture of a font, shrunk by `scale`.
DrawnGlyph shrink(const FT_GlyphSlot slot, double scale) {
    const FT_Bitmap& bitmap = slot->bitmap;
    if (bitmap.pixel_mode != FT_PIXEL_MODE_BGRA || bitmap.width == 0) return {};
    const int width = std::max(1, static_cast<int>(std::lround(bitmap.width * scale)));
    const int height = std::max(1, static_cast<int>(std::lround(bitmap.rows * scale)));
    DrawnGlyph drawn{{width, height, Bytes(static_cast<std::size_t>(width) * height * 4, 0)},
                     static_cast<int>(std::lround(slot->bitmap_left * scale)),
                     static_cast<int>(std::lround(-slot->bitmap_top * scale))};
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            const unsigned left = x * bitmap.width / width;
            const unsigned right = std::max(left + 1, (x + 1) * bitmap.width / width);
            const unsigned top = y * bitmap.rows / height;
            const unsigned bottom = std::max(top + 1, (y + 1) * bitmap.rows / height);
            unsigned sums[4] = {};
            for (unsigned row = top; row < bottom; ++row) {
                for (unsigned column = left; column < right; ++column) {
                    const unsigned char* pixel = bitmap.buffer + row * bitmap.pitch + column * 4;
                    for (int i = 0; i < 4; ++i) sums[i] += pixel[i];
                }
            }
            // The font's colours are multiplied by alpha, ours are not.
            const unsigned alpha = std::max(sums[3], 1u);
            const auto channel = [&](int i) { return std::min(255u, sums[i] * 255 / alpha); };
            setPixel(drawn.picture, x, y, channel(2) << 16 | channel(1) << 8 | channel(0),
                     static_cast<int>(sums[3] / ((right - left) * (bottom - top))));
        }
    }
    return drawn;
}

}  // namespace

struct GlyphDrawer::Faces {
    Faces() {
        if (FT_Init_FreeType(&library)) library = nullptr;
        if (library && FT_Stroker_New(library, &stroker)) stroker = nullptr;
    }
    ~Faces() {
        if (stroker) FT_Stroker_Done(stroker);
        if (library) FT_Done_FreeType(library);  // with all its faces
    }

    FT_Face open(const std::string& path) {
        const auto [entry, isNew] = byPath.try_emplace(path);
        if (isNew && library && FT_New_Face(library, path.c_str(), 0, &entry->second))
            entry->second = nullptr;
        return entry->second;
    }

    Coverage border(FT_Glyph letter, int width) const {
        if (!stroker) return {};
        FT_Stroker_Set(stroker, width, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph wide = letter;
        if (FT_Glyph_StrokeBorder(&wide, stroker, false, false)) return {};
        Coverage coverage = coverageOf(wide);
        FT_Done_Glyph(wide);
        return coverage;
    }

    FT_Library library = nullptr;
    FT_Stroker stroker = nullptr;
    std::map<std::string, FT_Face> byPath;
};

GlyphDrawer::GlyphDrawer() : faces_(std::make_unique<Faces>()) {}
GlyphDrawer::~GlyphDrawer() = default;

DrawnGlyph GlyphDrawer::draw(const SystemFont& font, std::uint32_t glyph, const GlyphLook& look) {
    const FT_Face face = faces_->open(font.path());
    if (!face) return {};
    if (!FT_IS_SCALABLE(face)) {
        if (face->num_fixed_sizes == 0 || FT_Select_Size(face, 0) ||
            FT_Load_Glyph(face, glyph, FT_LOAD_COLOR))
            return {};
        DrawnGlyph drawn =
            shrink(face->glyph, look.pixels * double{FIXED} / face->available_sizes[0].y_ppem);
        drawn.pixels = look.pixels;
        return drawn;
    }
    if (FT_Set_Pixel_Sizes(face, 0, look.pixels) ||
        FT_Load_Glyph(face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP))
        return {};
    if (face->glyph->format != FT_GLYPH_FORMAT_OUTLINE) return {};
    if (!font.isBold()) FT_Outline_Embolden(&face->glyph->outline, look.pixels * FIXED / BOLDER);
    FT_Glyph shape = nullptr;
    if (FT_Get_Glyph(face->glyph, &shape)) return {};
    DrawnGlyph drawn = look.border > 0
                           ? paint(faces_->border(shape, look.border), look.drop, look.borderColor)
                           : paint(coverageOf(shape), 0, WHITE);
    FT_Done_Glyph(shape);
    drawn.pixels = look.pixels;
    return drawn;
}

}  // namespace platform

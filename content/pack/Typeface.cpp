/*
 * Measures letters and draws them as SVG paths, using FreeType for glyphs and HarfBuzz for widths.
 * A Typeface holds one or more font files in order, and faceOf picks the first that has a letter;
 * outline, advance and kerning all go through it. Each Face is set up so that its measures come
 * out in font units, and scale turns these into the size asked for at the very end.
 */
#include "content/pack/Typeface.h"

#include <fmt/format.h>
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <hb-ft.h>

#include <algorithm>

#include "content/pack/Source.h"

namespace pack {

namespace fs = std::filesystem;

struct Typeface::Face {
    explicit Face(const fs::path& path) : file(path) {
        if (FT_Init_FreeType(&library) || FT_New_Face(library, path.c_str(), 0, &face))
            throw SourceError(path, 0, "this is no font that can be read");
        // With no resolution given, FreeType takes 72 dpi, where a point is a pixel. The em is
        // thus as many pixels as it has units, so lengths in 64ths of a pixel, divided by 64, are
        // font units.
        FT_Set_Char_Size(face, 0, face->units_per_EM * 64, 0, 0);
        shaper = hb_ft_font_create_referenced(face);
        hb_ft_font_set_load_flags(shaper, FT_LOAD_NO_HINTING);
    }

    // A copy would free the same handles twice.
    Face(const Face&) = delete;
    Face& operator=(const Face&) = delete;

    ~Face() {
        // The reverse of the order of creation: the shaper uses the face, and the face belongs to
        // the library.
        hb_font_destroy(shaper);
        FT_Done_Face(face);
        FT_Done_FreeType(library);
    }

    /// The width of a run of letters, in font units.
    double measure(const std::u32string& letters) const {
        // Without this, a pair such as "fi" could be measured as one joined glyph, and kerning
        // would take the difference for a shift. The range 0 to ~0u covers the whole run.
        static const hb_feature_t noLigatures[] = {{HB_TAG('l', 'i', 'g', 'a'), 0, 0, ~0u},
                                                   {HB_TAG('c', 'l', 'i', 'g'), 0, 0, ~0u}};
        hb_buffer_t* run = hb_buffer_create();
        hb_buffer_add_utf32(run, reinterpret_cast<const std::uint32_t*>(letters.data()),
                            static_cast<int>(letters.size()), 0, -1);
        hb_buffer_guess_segment_properties(run);
        hb_shape(shaper, run, noLigatures, std::size(noLigatures));
        unsigned count = 0;
        const hb_glyph_position_t* glyphs = hb_buffer_get_glyph_positions(run, &count);
        double width = 0;
        for (unsigned i = 0; i < count; ++i) width += glyphs[i].x_advance / 64.0;
        hb_buffer_destroy(run);
        return width;
    }

    // At 1000 units to the em, size 20 gives 0.02.
    double scale(double size) const { return size / face->units_per_EM; }

    fs::path file;
    FT_Library library = nullptr;
    FT_Face face = nullptr;
    hb_font_t* shaper = nullptr;
};

std::vector<fs::path> Typeface::files(const fs::path& folder, const std::string& name) {
    std::vector<fs::path> found;
    for (const auto& entry : fs::directory_iterator(folder)) {
        const std::string file = entry.path().filename().string();
        if (file == name + ".woff2" || file == name + "-ext.woff2") found.push_back(entry.path());
    }
    // The plain file has the shorter path, so it comes before its "-ext" partner and is asked
    // first for each letter.
    std::sort(found.begin(), found.end(), [](const fs::path& a, const fs::path& b) {
        return a.native().size() < b.native().size();
    });
    return found;
}

Typeface::Typeface(const fs::path& folder, const std::string& name) {
    for (const fs::path& file : files(folder, name)) faces_.push_back(std::make_unique<Face>(file));
    // From here on there is at least one face, which ascent and descent rely on when they take the
    // first.
    if (faces_.empty()) throw SourceError(folder / (name + ".woff2"), 0, "there is no such font");
}

Typeface::~Typeface() = default;

const Typeface::Face* Typeface::faceOf(char32_t letter) const {
    for (const auto& face : faces_)
        if (FT_Get_Char_Index(face->face, letter)) return face.get();
    return nullptr;
}

bool Typeface::has(char32_t letter) const { return faceOf(letter) != nullptr; }

namespace {

/// Collects an outline as SVG path data.
struct Pen {
    double scale, x, y;
    std::string path;

    std::string point(const FT_Vector* at) const {
        // Font heights grow upwards but SVG's grow downwards, hence the minus for y. At scale
        // 0.02, a point 500 units right and 500 up from 10, 30 lands at 20, 20.
        return fmt::format("{:.2f} {:.2f}", x + at->x / 64.0 * scale, y - at->y / 64.0 * scale);
    }

    static int move(const FT_Vector* to, void* self) {
        auto* pen = static_cast<Pen*>(self);
        // A new contour closes the one before it; the last has no successor, so outline adds its
        // Z.
        if (!pen->path.empty()) pen->path += 'Z';
        pen->path += 'M' + pen->point(to);
        return 0;
    }
    static int line(const FT_Vector* to, void* self) {
        auto* pen = static_cast<Pen*>(self);
        pen->path += 'L' + pen->point(to);
        return 0;
    }
    static int bend(const FT_Vector* by, const FT_Vector* to, void* self) {
        auto* pen = static_cast<Pen*>(self);
        pen->path += 'Q' + pen->point(by) + ' ' + pen->point(to);
        return 0;
    }
    static int curve(const FT_Vector* by, const FT_Vector* and_, const FT_Vector* to, void* self) {
        auto* pen = static_cast<Pen*>(self);
        pen->path += 'C' + pen->point(by) + ' ' + pen->point(and_) + ' ' + pen->point(to);
        return 0;
    }
};

}  // namespace

// Gives an empty path for a letter that no face has or that can't be loaded, and also for one
// without contours, such as a space.
std::string Typeface::outline(char32_t letter, double size, double x, double y) const {
    const Face* face = faceOf(letter);
    if (!face || FT_Load_Char(face->face, letter, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP))
        return "";
    const FT_Outline_Funcs steps{Pen::move, Pen::line, Pen::bend, Pen::curve, 0, 0};
    Pen pen{face->scale(size), x, y, ""};
    FT_Outline_Decompose(&face->face->glyph->outline, &steps, &pen);
    return pen.path.empty() ? "" : pen.path + 'Z';
}

double Typeface::advance(char32_t letter, double size) const {
    const Face* face = faceOf(letter);
    return face ? face->measure({letter}) * face->scale(size) : 0;
}

// What the pair measures beyond its two letters alone: 1060 units against 600 + 500 is -40, or
// -0.8 at scale 0.02, so the letters move closer. Letters from different faces can't be shaped
// together and get 0.
double Typeface::kerning(char32_t first, char32_t second, double size) const {
    const Face* face = faceOf(first);
    if (!face || face != faceOf(second)) return 0;
    const double apart = face->measure({first}) + face->measure({second});
    return (face->measure({first, second}) - apart) * face->scale(size);
}

double Typeface::ascent(double size) const {
    return faces_[0]->face->ascender * faces_[0]->scale(size);
}

double Typeface::descent(double size) const {
    // FreeType gives the descender as a negative number below the baseline; the minus makes it a
    // positive depth.
    return -faces_[0]->face->descender * faces_[0]->scale(size);
}

}  // namespace pack

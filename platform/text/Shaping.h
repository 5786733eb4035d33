#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "platform/data/Geometry.h"

namespace platform {

class BitmapFont;
class SystemFonts;
struct Glyph;

/// A glyph of a font that the system has. Its place is that of the pen on the baseline.
struct SystemGlyph {
    int font = 0;  // SystemFonts::NONE: a box for what no font has
    std::uint32_t index = 0;
    Point pen;
};

/// What a line is never broken within: a letter with its marks, a ligature, a blank.
struct Cluster {
    int begin = 0;  // of the text's characters
    int end = 0;
    const Glyph* own = nullptr;  // a letter of the text's own font, or ...
    int firstGlyph = 0;          // ... glyphs of the system's
    int glyphCount = 0;
    double advance = 0;
    double x = 0;            // its left end, once it stands on a line
    std::uint8_t level = 0;  // odd: from right to left
    bool blank = false;
    bool joined = false;  // written in one stroke with its neighbours, so never spaced out
};

struct ShapedText {
    std::vector<Cluster> clusters;    // in the order of writing
    std::vector<SystemGlyph> glyphs;  // their pens count from their cluster's left end
    bool turned = false;              // whether any cluster is read from the right
};

/// Finds the glyphs of the paragraph [begin, end) of a text: in the text's own font, which may be
/// null, and in the system's for what that lacks.
void shape(std::u32string_view text, int begin, int end, const BitmapFont* own, double size,
           SystemFonts& fonts, ShapedText& shaped);

}  // namespace platform

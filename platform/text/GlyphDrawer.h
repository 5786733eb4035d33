#pragma once

#include <compare>
#include <cstdint>
#include <memory>

#include "platform/display/Texture.h"

namespace platform {

class SystemFont;

/// How a letter of the system's fonts is drawn. A border is a picture of its own, that lies under
/// the letters: so none of them is covered by the border of its neighbour.
struct GlyphLook {
    int pixels = 0;  // the letters' size
    int border = 0;  // how far the border reaches, in 64ths of a pixel; 0 for the letter itself
    int drop = 0;    // how many pixels farther it reaches below
    std::uint32_t borderColor = 0;

    auto operator<=>(const GlyphLook&) const = default;
};

/// A drawn letter; its corner lies at (left, top) as seen from the pen on the baseline.
struct DrawnGlyph {
    Bitmap picture;
    int left = 0;
    int top = 0;
    int pixels = 0;  // the size at which it was drawn
};

/// Draws letters of font files: white ones, or in colour where the font has colours.
class GlyphDrawer {
public:
    GlyphDrawer();
    ~GlyphDrawer();

    /// Without a picture for blanks and for what can't be read.
    DrawnGlyph draw(const SystemFont& font, std::uint32_t glyph, const GlyphLook& look);

private:
    struct Faces;
    std::unique_ptr<Faces> faces_;
};

}  // namespace platform

#pragma once

#include <cstdint>
#include <span>
#include <string>

#include "platform/events/Lifetime.h"
#include "platform/text/Font.h"
#include "platform/text/GlyphAtlas.h"
#include "platform/text/GlyphDrawer.h"
#include "platform/text/Shaping.h"
#include "platform/text/SystemFonts.h"

namespace platform {

class Painter;

/// Draws letters that none of our own fonts has, in the manner of the font that they stand in for.
class Fonts::Fallback {
public:
    Fallback(Display& display, std::string folder);

    SystemFonts& fonts() { return fonts_; }

    struct Style {
        double size = 0;
        LetterOutline outline;  // at that size
        std::uint32_t color = 0;
    };
    void draw(Painter& painter, std::span<const SystemGlyph> glyphs, const Style& style);

private:
    void draw(Painter& painter, const SystemGlyph& glyph, const GlyphLook& look,
              const Style& style);
    const GlyphAtlas::Cell* draw(const GlyphAtlas::Key& key);

    SystemFonts fonts_;
    GlyphDrawer drawer_;
    GlyphAtlas atlas_;
    Lifetime life_;
};

}  // namespace platform

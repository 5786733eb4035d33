/*
 * Draws glyphs of system fonts from pictures kept in an atlas. The three draw() functions call one
 * another in turn: the first picks the pixel size and goes over the glyphs, the second looks up
 * and paints one, the third makes a picture that the atlas lacks. A FRAME listener tells the atlas
 * of each new frame.
 */
#include "platform/text/Fallback.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "platform/display/Container.h"
#include "platform/display/Display.h"
#include "platform/display/Painter.h"

namespace platform {

namespace {

// In how many sizes letters are drawn. Between them they are shrunk a little, so that a growing
// text doesn't need new ones in each frame.
constexpr int SIZES[] = {8, 10, 12, 14, 16, 19, 22, 26, 30, 36, 42, 50, 60, 72, 86, 104, 128};

constexpr std::uint32_t WHITE = 0xFFFFFF;

// The next size up, so that pictures are shrunk rather than enlarged: 17 gives 19. Above 128 there
// is nothing larger, and they are enlarged after all.
int pixelsFor(double size) {
    const auto fitting = std::ranges::lower_bound(SIZES, size);
    return fitting == std::end(SIZES) ? *std::prev(fitting) : *fitting;
}

// The root of the growth in area, so turning or mirroring the text changes nothing; 2 across and
// 0.5 down make 1.
double zoomOf(const Matrix& m) { return std::sqrt(std::abs(m.a * m.d - m.b * m.c)); }

// The width goes into 64ths of a pixel, the drop into whole pixels: at size 20 drawn with 30
// pixels, a width of 1.5 becomes 144 and a drop of 2 becomes 3.
GlyphLook borderOf(const Fonts::Fallback::Style& style, int pixels) {
    const double scale = pixels / style.size;
    return {pixels, static_cast<int>(std::lround(style.outline.width * scale * 64)),
            static_cast<int>(std::lround(style.outline.drop * scale)), style.outline.color};
}

/// Where the glyph may be seen; the widest ones are whole sentences.
Rectangle around(Point pen, double size) {
    return {pen.x - size, pen.y - 2 * size, 16 * size, 4 * size};
}

/// What stands for a character that nobody can draw.
void drawBox(Painter& painter, Point pen, const Fonts::Fallback::Style& style) {
    const double line = style.size / 16;
    const Rectangle box{pen.x + style.size * 0.1, pen.y - style.size * 0.7, style.size * 0.5,
                        style.size * 0.7};
    painter.fill({box.x, box.y, box.width, line}, style.color);
    painter.fill({box.x, box.y + box.height - line, box.width, line}, style.color);
    painter.fill({box.x, box.y + line, line, box.height - 2 * line}, style.color);
    painter.fill({box.x + box.width - line, box.y + line, line, box.height - 2 * line},
                 style.color);
}

}  // namespace

Fonts::Fallback::Fallback(Display& display, std::string folder)
    : fonts_(std::move(folder)), atlas_(display) {
    display.stage()->events().listen(DisplayEvent::FRAME, life_, [this] { atlas_.nextFrame(); });
}

void Fonts::Fallback::draw(Painter& painter, std::span<const SystemGlyph> glyphs,
                           const Style& style) {
    const double zoom = zoomOf(painter.matrix());
    // Written this way round to turn away NaN too; past it the size is above 0, and borderOf() can
    // divide by it.
    if (!(style.size * zoom > 0)) return;
    const GlyphLook letter{pixelsFor(style.size * zoom)};
    const GlyphLook border = borderOf(style, letter.pixels);
    // All borders come first, or one would cover the letter beside it.
    if (border.border > 0) {
        for (const SystemGlyph& glyph : glyphs) draw(painter, glyph, border, style);
    }
    for (const SystemGlyph& glyph : glyphs) draw(painter, glyph, letter, style);
}

void Fonts::Fallback::draw(Painter& painter, const SystemGlyph& glyph, const GlyphLook& look,
                           const Style& style) {
    if (glyph.font == SystemFonts::NONE) {
        if (look.border == 0) drawBox(painter, glyph.pen, style);
        return;
    }
    const bool colored = fonts_.at(glyph.font).isColored();
    if (colored && look.border > 0) return;
    const GlyphAtlas::Key key{glyph.font, glyph.index, look};
    const GlyphAtlas::Cell* cell = atlas_.find(key);
    if (!cell && painter.sees(around(glyph.pen, style.size))) cell = draw(key);
    if (!cell || !cell->picture) return;
    // Goes by the pixels of the picture itself, which may be fewer than look asks for.
    const double scale = style.size / cell->pixels;
    const double width = cell->picture->width();
    const double height = cell->picture->height();
    painter.part(*cell->picture, {0, 0, width, height},
                 {glyph.pen.x + cell->left * scale, glyph.pen.y + cell->top * scale, width * scale,
                  height * scale},
                 colored ? WHITE : style.color);
}

const GlyphAtlas::Cell* Fonts::Fallback::draw(const GlyphAtlas::Key& key) {
    GlyphLook look = key.look;
    DrawnGlyph glyph = drawer_.draw(fonts_.at(key.font), key.glyph, look);
    // A whole sentence can be one glyph.
    while (!GlyphAtlas::fits(glyph.picture)) {
        look = {look.pixels / 2, look.border / 2, look.drop / 2, look.borderColor};
        glyph = drawer_.draw(fonts_.at(key.font), key.glyph, look);
    }
    // Kept under the key that was asked for and not under the reduced look, so that find() meets
    // it next time.
    return atlas_.add(key, glyph);
}

}  // namespace platform

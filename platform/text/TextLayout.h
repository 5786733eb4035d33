#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/display/Painter.h"
#include "platform/text/Font.h"
#include "platform/text/Lines.h"
#include "platform/text/Shaping.h"
#include "platform/text/Text.h"

namespace platform {

/// Where every letter of a text stands.
class TextLayout {
public:
    /// `width` is that of the box, when it has one of its own.
    void update(const std::string& text, const TextFormat& format, Wrap wrap,
                std::optional<double> width, Fonts& fonts);

    /// Whether it still holds: fonts may have come since.
    bool isFor(const Fonts& fonts) const { return version_ == fonts.version(); }
    void invalidate() { version_ = -1; }

    Text::Size size() const { return size_; }
    int lineCount() const { return static_cast<int>(lines_.size()); }
    const std::vector<Cluster>& clusters() const { return shaped_.clusters; }

    /// The letters of the text's own font, to be drawn `scale()` times their size.
    const std::vector<Stamp>& pictures() const { return pictures_; }
    double scale() const { return scale_; }
    /// Those of the system's fonts, and the border that makes them look like ours.
    const std::vector<SystemGlyph>& glyphs() const { return glyphs_; }
    const LetterOutline& outline() const { return outline_; }

private:
    void breakParagraphs(const BitmapFont* font, double size, const LineRules& rules, Fonts& fonts);
    void place(const Line& line, double x, double top, double base, const LineRules& rules);

    std::u32string codes_;
    ShapedText shaped_;
    std::vector<Line> lines_;
    std::vector<Stamp> pictures_;
    std::vector<SystemGlyph> glyphs_;
    std::vector<int> order_;
    LetterOutline outline_;
    Text::Size size_;
    double scale_ = 1;
    int version_ = -1;
};

}  // namespace platform

/*
 * Turns a text into positioned pictures and glyphs. update() settles the font and its scale,
 * breakParagraphs() shapes the code points and breaks them into lines, and place() then gives the
 * clusters of a line their x. Placing has to come last, because without a box of its own the text
 * is aligned within its widest line. shaped_ and lines_ carry the results from one step to the
 * next and are refilled by each update.
 */
#include "platform/text/TextLayout.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numeric>

#include "platform/data/Encoding.h"
#include "platform/text/Fallback.h"

namespace platform {

namespace {

// Of a text without any font of our own, in parts of its size.
constexpr double LINE_HEIGHT = 1.25;
constexpr double BASE = 0.95;

// Stands in for the width when the text has no box; update() then sets the wrap to NONE as well.
constexpr double UNLIMITED = std::numeric_limits<double>::infinity();

/// Puts the clusters of a line into the order in which they stand from left to right: from the
/// innermost direction outwards, each part that runs the other way is turned.
void orderFromLeft(const std::vector<Cluster>& clusters, const Line& line,
                   std::vector<int>& order) {
    order.resize(line.end - line.begin);
    std::iota(order.begin(), order.end(), line.begin);
    int highest = 0;
    for (const int index : order) highest = std::max<int>(highest, clusters[index].level);
    // Levels 0 1 1 2 2 for the clusters 0 to 4: level 2 turns the last two (0 1 2 4 3), then level
    // 1 turns the last four (0 3 4 2 1).
    for (int level = highest; level > 0; --level) {
        const auto isInner = [&](int index) { return clusters[index].level >= level; };
        for (auto begin = order.begin(); begin != order.end();) {
            // When no inner cluster is left, both searches give order.end(), nothing is turned and
            // the loop ends.
            begin = std::find_if(begin, order.end(), isInner);
            const auto end = std::find_if_not(begin, order.end(), isInner);
            std::reverse(begin, end);
            begin = end;
        }
    }
}

// With 30 pixels of room a line starts at 0, at 30 for RIGHT, or at 15 for what remains. A line
// wider than its box has negative room and so may start left of it.
double indent(TextAlign align, double room) {
    if (align == TextAlign::LEFT) return 0;
    return align == TextAlign::RIGHT ? room : room / 2;
}

}  // namespace

void TextLayout::update(const std::string& text, const TextFormat& format, Wrap wrap,
                        std::optional<double> width, Fonts& fonts) {
    const BitmapFont* font = fonts.find(format.font);
    // A size that is NaN, infinite or negative counts as 0, so that no such number gets into the
    // positions.
    const double size = std::isfinite(format.size) ? std::max(format.size, 0.0) : 0;
    scale_ = font ? size / font->size() : 1;
    outline_ = font ? font->outline() : LetterOutline();
    outline_.width *= scale_;
    outline_.drop *= scale_;
    version_ = fonts.version();
    codes_ = toCodePoints(text);
    const LineRules rules{width.value_or(UNLIMITED), width ? wrap : Wrap::NONE,
                          format.letterSpacing};
    breakParagraphs(font, size, rules, fonts);

    const double lineHeight = font ? font->lineHeight() * scale_ : size * LINE_HEIGHT;
    const double base = font ? font->base() * scale_ : size * BASE;
    // The width is taken from the lines before cut() shortens them, so size() tells how much room
    // the whole text would need.
    size_ = {0, lineHeight * lineCount()};
    for (const Line& line : lines_) size_.width = std::max(size_.width, line.width);
    pictures_.clear();
    glyphs_.clear();
    for (int i = 0; i < lineCount(); ++i) {
        const Line line =
            rules.wrap == Wrap::NONE ? cut(lines_[i], shaped_.clusters, rules) : lines_[i];
        const double room = width.value_or(size_.width) - line.width;
        place(line, indent(format.align, room), i * lineHeight, base, rules);
    }
}

void TextLayout::breakParagraphs(const BitmapFont* font, double size, const LineRules& rules,
                                 Fonts& fonts) {
    shaped_.clusters.clear();
    shaped_.glyphs.clear();
    shaped_.turned = false;
    lines_.clear();
    // The <= lets an empty text, or the empty rest after a final line break, still pass as a
    // paragraph of its own.
    for (std::size_t begin = 0; begin <= codes_.size();) {
        // Without a further line break find() gives npos, which min() turns into the end of the
        // text.
        const std::size_t end = std::min(codes_.find(U'\n', begin), codes_.size());
        const int first = static_cast<int>(shaped_.clusters.size());
        shape(codes_, static_cast<int>(begin), static_cast<int>(end), font, size,
              fonts.fallback().fonts(), shaped_);
        breakLines(codes_, shaped_.clusters, first, static_cast<int>(shaped_.clusters.size()),
                   rules, lines_);
        begin = end + 1;
    }
}

void TextLayout::place(const Line& line, double x, double top, double base,
                       const LineRules& rules) {
    if (shaped_.turned) orderFromLeft(shaped_.clusters, line, order_);
    for (int i = line.begin; i < line.end; ++i) {
        // order_ is refilled for each line and starts at 0, hence the subtraction of line.begin.
        Cluster& cluster = shaped_.clusters[shaped_.turned ? order_[i - line.begin] : i];
        cluster.x = x;
        if (cluster.own && cluster.own->texture) {
            pictures_.push_back(
                {cluster.own->texture.get(),
                 {x + cluster.own->offsetX * scale_, top + cluster.own->offsetY * scale_}});
        }
        // Pictures are set from the top of the line, glyphs from its base. Each glyph is copied,
        // so the pens in shaped_ stay relative to their cluster.
        for (int g = 0; g < cluster.glyphCount; ++g) {
            SystemGlyph glyph = shaped_.glyphs[cluster.firstGlyph + g];
            glyph.pen = {glyph.pen.x + x, glyph.pen.y + top + base};
            glyphs_.push_back(glyph);
        }
        x += cluster.advance + spacingAfter(cluster, rules);
    }
}

}  // namespace platform

/*
 * Keeps a text and its format, and lays them out late. Changes that affect the layout go through
 * reflow(), which drops it; the next measuring or drawing calls layout(), and that calls fit() if
 * the layout is out of date. A centred text is the exception: reflow() measures it at once to set
 * its pivot.
 */
#include "platform/text/Text.h"

#include <algorithm>
#include <cmath>

#include "platform/display/Painter.h"
#include "platform/display/Texture.h"
#include "platform/text/Fallback.h"
#include "platform/text/Font.h"
#include "platform/text/TextLayout.h"

namespace platform {

Text::Text(Fonts& fonts, TextFormat format, std::string text)
    : fonts_(fonts),
      format_(std::move(format)),
      text_(std::move(text)),
      layout_(std::make_unique<TextLayout>()) {}

Text::~Text() = default;

void Text::setText(std::string text) {
    if (text == text_) return;
    text_ = std::move(text);
    reflow();
}

void Text::setFormat(TextFormat format) {
    if (format == format_) return;
    format_ = std::move(format);
    reflow();
}

void Text::setColor(std::uint32_t rgb) {
    // The layout can stay, since draw() takes the colour from format_.
    if (rgb == format_.color) return;
    format_.color = rgb;
    changed();
}

void Text::setSize(double size) {
    // Cut before it is compared, so 12.7 changes nothing on a text of size 12.
    size = std::trunc(size);
    if (size == format_.size) return;
    format_.size = size;
    reflow();
}

void Text::setWidest(double width) {
    if (width == widest_) return;
    widest_ = width;
    reflow();
}

void Text::setCentred() {
    isCentred_ = true;
    reflow();
}

void Text::setWordWrap(bool wrap) {
    if (wrap == wordWrap_) return;
    wordWrap_ = wrap;
    reflow();
}

void Text::setEvenLines() {
    hasEvenLines_ = true;
    reflow();
}

double Text::width() const { return width_ ? *width_ : measure().width; }
double Text::height() const { return height_ ? *height_ : measure().height; }

void Text::setWidth(double width) {
    if (width_ == width) return;
    width_ = width;
    reflow();
}

void Text::setHeight(double height) { height_ = height; }

Text::Size Text::measure() const { return layout().size(); }
int Text::lineCount() const { return layout().lineCount(); }

std::vector<Text::Spot> Text::spots() const {
    std::vector<Spot> spots;
    for (const Cluster& cluster : layout().clusters()) {
        spots.push_back({cluster.begin, cluster.end, cluster.x, cluster.x + cluster.advance,
                         cluster.level % 2 == 1});
    }
    return spots;
}

double Text::shownSize() const {
    // Called for its effect: fit() sets shownSize_.
    layout();
    return shownSize_;
}

const TextLayout& Text::layout() const {
    if (!layout_->isFor(fonts_)) fit();
    return *layout_;
}

void Text::fit() const {
    constexpr double SMALLEST = 10;
    TextFormat format = format_;
    // A widest width rules out wrapping, even with word wrap on.
    const Wrap wrap = !wordWrap_ || widest_ > 0 ? Wrap::NONE
                      : hasEvenLines_           ? Wrap::EVEN
                                                : Wrap::FULL;
    // Shrinks a copy, so format_ keeps the wanted size. From 12 it tries 12, 11 and 10 and then
    // stops, fitting or not; a size below 10 is tried once. A text exactly as wide as widest_
    // still shrinks.
    do {
        shownSize_ = format.size;
        layout_->update(text_, format, wrap, width_, fonts_);
        --format.size;
    } while (widest_ > 0 && format.size >= SMALLEST && layout_->size().width >= widest_);
}

void Text::reflow() {
    // Has to come first, or contentBounds() would measure the old layout.
    layout_->invalidate();
    if (isCentred_) {
        const Rectangle box = contentBounds();
        setPivot(box.width / 2, box.height / 2);
    }
    changed();
}

Rectangle Text::contentBounds() const {
    // A text taller than its set height still counts in full.
    return {0, 0, width(), std::max(height(), measure().height)};
}

void Text::draw(Painter& painter) {
    const TextLayout& text = layout();
    painter.stamp(text.pictures(), text.scale(), format_.color);
    if (!text.glyphs().empty()) {
        fonts_.fallback().draw(painter, text.glyphs(), {shownSize_, text.outline(), format_.color});
    }
}

}  // namespace platform

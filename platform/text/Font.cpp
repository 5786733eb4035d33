/*
 * Reads bitmap fonts from XML and a texture with their letters, and keeps fonts by name. In a
 * BitmapFont places_ leads from a character's code to its index in glyphs_, where 0 means no
 * glyph, and a glyph holds its kerning pairs sorted by the second character. read() takes the
 * glyphs first and the kernings after, wherever they stand in the XML, as readKerning() needs the
 * first letter's glyph.
 */
#include "platform/text/Font.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "platform/data/Numbers.h"
#include "platform/data/Xml.h"
#include "platform/display/Texture.h"
#include "platform/text/Fallback.h"

namespace platform {

namespace {

constexpr double LAST_CODE = 0x10FFFF;
// Indices into glyphs_ are stored in 16 bits.
constexpr std::size_t MOST_GLYPHS = 0xFFFF;

double numberOf(const XmlElement& element, std::string_view attribute) {
    return toNumber(element.attribute(attribute));
}

bool isCode(double number) { return number >= 0 && number <= LAST_CODE; }

}  // namespace

Result<std::shared_ptr<BitmapFont>> BitmapFont::read(std::string_view xml,
                                                     std::shared_ptr<Texture> texture) {
    const auto root = parseXml(xml);
    if (!root) return root.error();
    auto font = std::make_shared<BitmapFont>();
    font->size_ = numberOf(*root, "size");
    font->lineHeight_ = numberOf(*root, "lineHeight");
    font->base_ = numberOf(*root, "base");
    // NaN fails the comparisons with 0; the sum below catches a size or height that is infinite.
    const bool sound = font->size_ > 0 && font->lineHeight_ > 0 && std::isfinite(font->base_);
    if (!sound || !std::isfinite(font->size_ + font->lineHeight_))
        return Error{"a font needs a size, a lineHeight and a base"};
    font->outline_ = {numberOf(*root, "outline"), numberOf(*root, "outlineDrop"),
                      static_cast<std::uint32_t>(toInt32(numberOf(*root, "outlineColor")))};
    for (const XmlElement& element : root->children) {
        if (element.name != "Glyph") continue;
        // One damaged glyph refuses the whole font, while a bad kerning is just passed over.
        if (const Done read = font->readGlyph(element, *texture); !read) return read.error();
    }
    for (const XmlElement& element : root->children) {
        if (element.name == "Kerning") font->readKerning(element);
    }
    return font;
}

Done BitmapFont::readGlyph(const XmlElement& element, const Texture& letters) {
    const double code = numberOf(element, "code");
    const Rectangle part{numberOf(element, "x"), numberOf(element, "y"), numberOf(element, "width"),
                         numberOf(element, "height")};
    Glyph glyph{nullptr, numberOf(element, "offsetX"), numberOf(element, "offsetY"),
                numberOf(element, "advance")};
    const bool inside = part.x >= 0 && part.y >= 0 && part.width >= 0 && part.height >= 0 &&
                        part.x + part.width <= letters.width() &&
                        part.y + part.height <= letters.height();
    // The sum tests three numbers at once, since one that is infinite or NaN makes the whole not
    // finite.
    if (!isCode(code) || !inside || !std::isfinite(glyph.offsetX + glyph.offsetY + glyph.advance))
        return Error{fmt::format("glyph \"{}\" is damaged", element.attribute("code"))};
    // An empty part, as for a blank, leaves the glyph without a texture but with its advance.
    if (!part.isEmpty()) glyph.texture = letters.part(part);
    if (glyphs_.size() > MOST_GLYPHS) return Error{"the font has too many glyphs"};
    const auto index = static_cast<std::size_t>(code);
    // Grows to the highest code so far; codes skipped on the way get 0. A code given twice leads
    // to the later glyph.
    if (places_.size() <= index) places_.resize(index + 1);
    places_[index] = static_cast<std::uint16_t>(glyphs_.size());
    glyphs_.push_back({std::move(glyph), {}});
    return done();
}

void BitmapFont::readKerning(const XmlElement& element) {
    const double first = numberOf(element, "first");
    const double second = numberOf(element, "second");
    const double amount = numberOf(element, "amount");
    if (!isCode(first) || !isCode(second) || !std::isfinite(amount)) return;
    const auto index = static_cast<std::size_t>(first);
    if (index >= places_.size() || !places_[index]) return;
    std::vector<Kerning>& pairs = glyphs_[places_[index]].kernings;
    const Kerning pair{static_cast<char32_t>(second), amount};
    // Goes before pairs with the same second character, so of two equal pairs kerning() finds the
    // one read last.
    const auto place = std::ranges::lower_bound(pairs, pair.second, {}, &Kerning::second);
    pairs.insert(place, pair);
}

double BitmapFont::kerning(char32_t first, char32_t second) const {
    if (first >= places_.size()) return 0;
    // For a code without a glyph this is entry 0, to which readKerning() adds nothing, so the
    // result is 0.
    const std::vector<Kerning>& pairs = glyphs_[places_[first]].kernings;
    const auto pair = std::ranges::lower_bound(pairs, second, {}, &Kerning::second);
    return pair != pairs.end() && pair->second == second ? pair->amount : 0;
}

Fonts::Fonts(Display& display, std::string fallbackFolder)
    : fallback_(std::make_unique<Fallback>(display, std::move(fallbackFolder))) {}

// Stands here because destroying fallback_ needs the complete Fallback class.
Fonts::~Fonts() = default;

void Fonts::add(const std::string& name, std::shared_ptr<BitmapFont> font) {
    fonts_[name] = std::move(font);
    ++version_;
}

bool Fonts::has(std::string_view name) const { return fonts_.contains(name); }

// An unknown name gets the font named "default", or null without one. The pointer is only lent:
// add() under the same name lets go of the font found before.
const BitmapFont* Fonts::find(std::string_view name) const {
    auto font = fonts_.find(name);
    if (font == fonts_.end()) font = fonts_.find("default");
    return font == fonts_.end() ? nullptr : font->second.get();
}

}  // namespace platform

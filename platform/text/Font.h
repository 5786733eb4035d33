#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/data/Result.h"

namespace platform {

class Display;
class Texture;
struct XmlElement;

/// A letter as it was drawn once, at the font's own size. Distances are in pixels of that size.
struct Glyph {
    std::shared_ptr<Texture> texture;  // none for blanks
    double offsetX = 0;
    double offsetY = 0;  // from the top of the line
    double advance = 0;
};

/// A dark border around white letters, in pixels of the font's own size.
struct LetterOutline {
    double width = 0;
    double drop = 0;  // how much farther it reaches below
    std::uint32_t color = 0;

    bool operator==(const LetterOutline&) const = default;
};

/// A font whose letters are pictures. White letters take any colour; what is dark in them stays
/// dark.
class BitmapFont {
public:
    /// Reads the description that belongs to the picture of the letters.
    static Result<std::shared_ptr<BitmapFont>> read(std::string_view xml,
                                                    std::shared_ptr<Texture> texture);

    double size() const { return size_; }
    double lineHeight() const { return lineHeight_; }
    double base() const { return base_; }
    /// The border that letters from elsewhere need to look like this font's own.
    const LetterOutline& outline() const { return outline_; }

    /// None for a character that the font doesn't have.
    const Glyph* find(char32_t code) const {
        const std::uint16_t place = code < places_.size() ? places_[code] : 0;
        return place ? &glyphs_[place].glyph : nullptr;
    }
    double kerning(char32_t first, char32_t second) const;

private:
    struct Kerning {
        char32_t second;
        double amount;
    };
    struct Entry {
        Glyph glyph;
        std::vector<Kerning> kernings;  // by rising code
    };

    Done readGlyph(const XmlElement& element, const Texture& letters);
    void readKerning(const XmlElement& element);

    double size_ = 1;
    double lineHeight_ = 1;
    double base_ = 1;
    LetterOutline outline_;
    std::vector<Entry> glyphs_{1};       // the first stands for "none"
    std::vector<std::uint16_t> places_;  // in glyphs_, by code
};

/// The fonts of one client by name. Letters that a font doesn't have come from the system's fonts
/// and are drawn when they are first needed, so that whatever players type can be read.
class Fonts {
public:
    /// `fallbackFolder` holds the font files for all other scripts; where it is empty, the
    /// system's are looked for.
    explicit Fonts(Display& display, std::string fallbackFolder = {});
    ~Fonts();

    void add(const std::string& name, std::shared_ptr<BitmapFont> font);
    bool has(std::string_view name) const;
    /// The font of that name; "default" for an unknown one; null when there is no font at all.
    const BitmapFont* find(std::string_view name) const;
    /// Grows with every font that comes, so that texts which wait for one are laid out again.
    int version() const { return version_; }

    class Fallback;
    Fallback& fallback() { return *fallback_; }

private:
    std::map<std::string, std::shared_ptr<BitmapFont>, std::less<>> fonts_;
    std::unique_ptr<Fallback> fallback_;
    int version_ = 0;
};

}  // namespace platform

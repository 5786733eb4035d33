#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "platform/data/Result.h"

namespace platform {

class Display;
class Texture;

/// A glyph as it was drawn once, at the font's own size. Distances are in pixels of that size.
struct Glyph {
    std::shared_ptr<Texture> texture;  // none for blanks
    double offsetX = 0;
    double offsetY = 0;  // from the top of the line
    double advance = 0;
};

/// A font whose letters are pictures. White letters take any colour; what is dark in them stays dark.
class BitmapFont {
public:
    /// Reads the description that belongs to the picture of the letters.
    static Result<std::shared_ptr<BitmapFont>> read(std::string_view xml,
                                                    std::shared_ptr<Texture> texture);

    double size() const { return size_; }
    double lineHeight() const { return lineHeight_; }
    double base() const { return base_; }
    const Glyph* find(char32_t code) const;
    double kerning(char32_t first, char32_t second) const;

private:
    double size_ = 1;
    double lineHeight_ = 1;
    double base_ = 1;
    std::map<char32_t, Glyph> glyphs_;
    std::map<std::pair<char32_t, char32_t>, double> kernings_;
};

/// The fonts of one client by name. Letters that a font doesn't have come from the system's fonts and
/// are drawn when they are first needed, so that whatever players type can be read.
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

    class Fallback;
    Fallback& fallback();

private:
    std::map<std::string, std::shared_ptr<BitmapFont>, std::less<>> fonts_;
    std::unique_ptr<Fallback> fallback_;
};

}  // namespace platform

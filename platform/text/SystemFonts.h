#pragma once

#include <hb.h>

#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace platform {

/// A font file of the system, opened when it is first looked into.
class SystemFont {
public:
    explicit SystemFont(std::string path);

    const std::string& path() const { return path_; }
    bool isBold() const { return bold_; }
    bool isColored() const { return colored_; }

    /// Whether it has all of the characters; hidden ones don't count.
    bool has(std::u32string_view codes);
    hb_font_t* shaper();
    /// The font's own units in the height of a letter's body.
    double unitsPerEm();

private:
    struct Release {
        void operator()(hb_font_t* font) const { hb_font_destroy(font); }
    };

    std::string path_;
    bool bold_;
    bool colored_;
    std::unique_ptr<hb_font_t, Release> font_;
};

/// The fonts that the system has for letters which ours don't have, the fitting ones first.
class SystemFonts {
public:
    static constexpr int NONE = -1;

    /// Looks into the system's folders when `folder` is empty.
    explicit SystemFonts(std::string folder);

    /// The font that draws a letter with its marks, or NONE.
    int find(std::u32string_view letter);
    SystemFont& at(int index) { return fonts_.at(index); }

private:
    int search(std::u32string_view codes, bool colored);

    std::vector<SystemFont> fonts_;
    std::unordered_map<char32_t, int> known_;  // the fonts of single characters
};

}  // namespace platform

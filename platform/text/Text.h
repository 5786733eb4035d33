#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "platform/display/DisplayObject.h"

namespace platform {

class Fonts;
class TextLayout;

enum class TextAlign { LEFT, CENTER, RIGHT };

struct TextFormat {
    std::string font = "default";
    double size = 12;
    std::uint32_t color = 0x000000;
    TextAlign align = TextAlign::LEFT;
    double letterSpacing = 0;

    bool operator==(const TextFormat&) const = default;
};

/// A text on the display. Its width and height are those of its box: as large as the text unless
/// they were set. It is laid out again when it is next measured or drawn, not at each change.
class Text : public DisplayObject {
public:
    explicit Text(Fonts& fonts, TextFormat format = {}, std::string text = {});
    ~Text() override;

    const std::string& text() const { return text_; }
    void setText(std::string text);  // UTF-8; "\n" begins a new line
    const TextFormat& format() const { return format_; }
    void setFormat(TextFormat format);
    void setColor(std::uint32_t rgb);
    void setSize(double size);  // cut to a whole number; a format may hold any

    /// Writes on one line, in smaller letters where that would be as wide; 0: as it was.
    void setWidest(double width);
    /// Of the letters that one sees.
    double shownSize() const;
    /// Its middle is its place from now on, whatever it says.
    void setCentred();

    void setWordWrap(bool wrap);
    bool wordWrap() const { return wordWrap_; }
    /// Where the last line would be a single word or hardly more, spreads the words over as many
    /// lines so that these are even, and end where sentences do.
    void setEvenLines();

    double width() const override;
    double height() const override;
    void setWidth(double width) override;
    void setHeight(double height) override;

    struct Size {
        double width = 0;
        double height = 0;
    };
    /// The size of the text itself: wrapped at the set width when word wrap is on, else on as few
    /// lines as it has. Never less than one line high. A set height plays no part.
    Size measure() const;
    int lineCount() const;

    /// A letter with its marks, and where it stands on the line: what a caret steps over.
    struct Spot {
        int begin = 0;  // of the text's characters
        int end = 0;
        double left = 0;
        double right = 0;
        bool fromRight = false;  // read from right to left
    };
    /// In the order of writing.
    std::vector<Spot> spots() const;

    Rectangle contentBounds() const override;
    void draw(Painter& painter) override;

private:
    const TextLayout& layout() const;
    void fit() const;
    void reflow();

    Fonts& fonts_;
    TextFormat format_;
    mutable double shownSize_ = 0;
    double widest_ = 0;
    bool isCentred_ = false;
    std::string text_;
    bool wordWrap_ = false;
    bool hasEvenLines_ = false;
    std::optional<double> width_;
    std::optional<double> height_;
    mutable std::unique_ptr<TextLayout> layout_;
};

}  // namespace platform

#pragma once

#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "platform/app/NativeStage.h"
#include "platform/display/Display.h"
#include "platform/display/Painter.h"
#include "platform/display/Texture.h"
#include "platform/text/Font.h"
#include "platform/text/Text.h"

namespace platform::test {

/// Writes down what a text draws.
class Notes : public Painter {
public:
    struct Letter {
        char character;
        Rectangle target;
        std::uint32_t rgb;
    };
    std::vector<Letter> letters;  // of the test's font
    int others = 0;               // of the system's
    int boxes = 0;

    /// The letters from left to right, the lines divided by "|".
    std::string lines() const {
        std::string text;
        double y = 0;
        for (const Letter& letter : letters) {
            if (letter.target.y > y) text += '|';
            y = letter.target.y;
            text += letter.character;
        }
        return text;
    }

    void object(DisplayObject& child) override { child.draw(*this); }
    void picture(const Texture&, std::uint32_t, bool) override {}
    void part(const Texture& texture, const Rectangle&, const Rectangle& target,
              std::uint32_t rgb) override {
        if (texture.region().height > 1) {
            ++others;
        } else {
            letters.push_back({static_cast<char>(texture.region().x), target, rgb});
        }
    }
    void stamp(std::span<const Stamp> stamps, double scale, std::uint32_t rgb) override {
        for (const Stamp& stamp : stamps) {
            const Rectangle& region = stamp.texture->region();
            part(*stamp.texture, {},
                 {stamp.place.x, stamp.place.y, region.width * scale, region.height * scale}, rgb);
        }
    }
    void fill(const Rectangle&, std::uint32_t) override { ++boxes; }
    void triangles(std::span<const PaintedCorner>, std::span<const std::uint16_t>) override {}
    bool sees(const Rectangle&) const override { return true; }
    const Matrix& matrix() const override { return matrix_; }

private:
    Matrix matrix_;
};

/// A display without a screen, and a font whose letters are all 10 wide on lines of 12 at size 10.
struct Letters : testing::Test {
    MemoryStage native;
    Display display{native, {.gpu = false}};
    Fonts fonts{display};

    Letters() {
        const auto texture = display.makeTexture({128, 1, Bytes(128 * 4, '\xFF')});
        std::string xml = R"(<Font size="10" lineHeight="12" base="10">)";
        for (int code = ' '; code < 127; ++code) {
            const std::string name = std::to_string(code);
            xml += "<Glyph code=\"" + name + "\" x=\"" + name + "\" width=\"" +
                   (code == ' ' ? "0" : "1") + "\" height=\"1\" advance=\"10\"/>";
        }
        xml += R"(<Kerning first="65" second="86" amount="-4"/></Font>)";
        fonts.add("default", *BitmapFont::read(xml, *texture));
    }

    std::shared_ptr<Text> make(std::string text, TextFormat format = {.size = 10}) {
        return std::make_shared<Text>(fonts, std::move(format), std::move(text));
    }
    static Notes notesOf(Text& text) {
        Notes notes;
        text.draw(notes);
        return notes;
    }
};

}  // namespace platform::test

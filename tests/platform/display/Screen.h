#pragma once

#include <gtest/gtest.h>

#include <string>

#include "platform/app/NativeStage.h"
#include "platform/display/Container.h"
#include "platform/display/Display.h"
#include "tests/platform/display/Context.h"

namespace platform::test {

/// A picture written in letters, one a pixel, its rows divided by "/": red, green, blue, white,
/// black (k) and transparent (.).
inline Bitmap picture(const std::string& letters) {
    Bitmap bitmap;
    int column = 0;
    for (const char letter : letters + "/") {
        if (letter == '/') {
            ++bitmap.height;
            bitmap.width = std::exchange(column, 0);
            continue;
        }
        const bool white = letter == 'w';
        bitmap.pixels +=
            {white || letter == 'r' ? '\xFF' : '\0', white || letter == 'g' ? '\xFF' : '\0',
             white || letter == 'b' ? '\xFF' : '\0', letter == '.' ? '\0' : '\xFF'};
        ++column;
    }
    return bitmap;
}

/// The reverse; "?" is any other colour.
inline std::string letters(const Bitmap& bitmap) {
    std::string text;
    for (int i = 0; i < bitmap.width * bitmap.height; ++i) {
        if (i > 0 && i % bitmap.width == 0) text += '/';
        char letter = '?';
        for (const char known : std::string("rgbwk.")) {
            if (bitmap.pixels.substr(std::size_t(4) * i, 4) == picture({known}).pixels)
                letter = known;
        }
        text += letter;
    }
    return text;
}

/// A small display whose pixels can be looked at.
struct Screen : testing::Test {
    Context context;
    MemoryStage native{6, 4};
    Display display{native, {}};

    std::shared_ptr<Texture> texture(const std::string& letters) {
        return *display.makeTexture(picture(letters));
    }
    template <class Object>
    std::shared_ptr<Object> show(std::shared_ptr<Object> object, double x = 0, double y = 0) {
        object->moveTo(x, y);
        display.stage()->addChild(object);
        return object;
    }
    std::string shown() { return letters(display.screenshot()); }
};

}  // namespace platform::test

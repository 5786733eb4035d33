#include <gtest/gtest.h>

#include <algorithm>
#include <string>

#include "platform/data/Encoding.h"
#include "platform/display/Container.h"
#include "platform/display/Display.h"
#include "platform/text/Font.h"
#include "platform/text/Text.h"
#include "tests/support/Offscreen.h"

namespace platform::test {
namespace {

/// Texts on a real GPU context, in nothing but the fonts of the system.
struct Scripts : testing::Test {
    Display display{::test::offscreen(300, 60).stage(), {}};
    Fonts fonts{display};
    std::shared_ptr<Text> text =
        std::make_shared<Text>(fonts, TextFormat{.size = 30, .color = 0xFFFFFF});

    Scripts() { display.stage()->addChild(text); }

    Bitmap look(std::string written) {
        text->setText(std::move(written));
        display.frame(0.02);
        display.render();
        return display.screenshot();
    }
    static long ink(const Bitmap& picture) {
        return std::ranges::count_if(picture.pixels, [](char c) { return c != 0 && c != '\xFF'; });
    }
};

TEST_F(Scripts, AllThatPlayersTypeIsSeen) {
    const Bitmap box = look("\U000F0000");
    for (const char* script : {"Привет", "Γειά",  "مرحبا", "שלום", "世界",        "かな", "안녕",
                               "नमस्ते",   "สวัสดี",  "বাংলা", "தமிழ்", "Հայ",         "ქარ",  "አማርኛ",
                               "ខ្មែរ",   "မြန်မာ", "བོད",    "😀",    "👩‍🚀", "★",    "→"}) {
        const Bitmap picture = look(script);
        EXPECT_GT(ink(picture), 100) << script;
        EXPECT_NE(picture.pixels, box.pixels) << script;
    }
}

TEST_F(Scripts, LettersComeBackAfterTheContextIsLost) {
    const Bitmap before = look("Привет 世界 😀");
    display.loseContext();
    display.frame(0.02);
    display.render();
    EXPECT_EQ(display.screenshot().pixels, before.pixels);
}

TEST_F(Scripts, AFullAtlasDropsWhatIsNoLongerSeen) {
    const Bitmap before = look("世界");
    std::u32string line(10, U' ');
    for (char32_t code = 0x4E00; code < 0x4E00 + 5000; code += 10) {
        for (int i = 0; i < 10; ++i) line[i] = code + i;
        look(toUtf8(line));
    }
    EXPECT_LE(display.statistics().textureBytes, 17 << 20);
    EXPECT_EQ(look("世界").pixels, before.pixels);
}

}  // namespace
}  // namespace platform::test

#include "platform/text/Font.h"
#include "tests/platform/text/Letters.h"

namespace platform::test {
namespace {

using FontFile = Letters;

TEST_F(FontFile, DamageIsAnErrorAndNeverAFont) {
    const auto texture = *display.makeTexture({8, 8, Bytes(256, '\xFF')});
    const struct {
        const char* name;
        const char* xml;
        bool sound;
    } rows[] = {
        {"sound", R"(<Font size="9" lineHeight="9" base="7"><Glyph code="65" width="8" height="8"/>
                     <Kerning first="65" second="65" amount="-1"/></Font>)",
         true},
        {"no XML", "BMF\3", false},
        {"no size", R"(<Font lineHeight="9" base="7"/>)", false},
        {"a glyph beyond the picture", R"(<Font size="9" lineHeight="9" base="7">
             <Glyph code="65" x="4" width="8" height="8"/></Font>)",
         false},
        {"a glyph of no character", R"(<Font size="9" lineHeight="9" base="7">
             <Glyph code="99999999999"/></Font>)",
         false},
        {"an endless glyph", R"(<Font size="9" lineHeight="9" base="7">
             <Glyph code="65" advance="1e999"/></Font>)",
         false},
        {"a pair of letters that aren't there", R"(<Font size="9" lineHeight="9" base="7">
             <Kerning first="70000" second="-3" amount="1"/></Font>)",
         true},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        const auto font = BitmapFont::read(row.xml, texture);
        EXPECT_EQ(static_cast<bool>(font), row.sound);
    }
}

}  // namespace
}  // namespace platform::test

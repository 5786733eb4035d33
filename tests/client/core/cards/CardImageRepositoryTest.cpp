/*
 * Checks where the picture of a card comes from: a region of a card sheet, else a file of its own,
 * else a placeholder. Each source has another size, so the width of the texture tells which one
 * was used.
 */
#include <gtest/gtest.h>

#include "client/core/cards/CardImageRepository.h"
#include "platform/display/Texture.h"
#include "tests/support/Client.h"

namespace quill {
namespace {

// Four bytes make a pixel; their values don't matter, as only sizes are compared.
std::string picture(int size) {
    return platform::encodePng(
        {.width = size, .height = size, .pixels = std::string(std::size_t(4) * size * size, 'x')});
}

class CardImageRepositoryTest : public testing::Test, protected test::Client {
protected:
    // The region file takes the sheet's name up to the first dot: cards-02.jpg goes with
    // cards-02.xml. The size must stay within the 16 pixels of the sheet.
    void addSheet(const std::string& sheet, const char* name, int size) {
        const std::string side = std::to_string(size);
        (void)packaged.write(sheet, picture(16));
        (void)packaged.write(sheet.substr(0, sheet.find('.')) + ".xml",
                             "<Sheet><Region name=\"" + std::string(name) +
                                 "\" x=\"0\" y=\"0\" width=\"" + side + "\" height=\"" + side +
                                 "\" frameX=\"0\" frameY=\"0\" frameWidth=\"" + side +
                                 "\" frameHeight=\"" + side + "\"/></Sheet>");
    }
    // Allows 20 steps of 0.05, one second in all. The callback must come even if nothing was
    // found.
    double sizeOf(const char* name) {
        bool isLoaded = false;
        get<CardImageRepository>().loadTexture(name, [&] { isLoaded = true; });
        for (int i = 0; i < 20; ++i) advance(0.05);
        EXPECT_TRUE(isLoaded) << name;
        return get<CardImageRepository>().findTexture(name)->width();
    }
};

TEST_F(CardImageRepositoryTest, LooksOnTheSheetsFirstAndThenForAFile) {
    constexpr double WHITE = 4;
    addSheet("cards-02.jpg", "snail", 8);  // the others can't be read
    // Both sheets have a snail; the 8 of the first must win over this 12.
    addSheet("cards-05.png", "snail", 12);
    (void)packaged.write("img/cards/goose.jpg", picture(10));
    EXPECT_EQ(get<CardImageRepository>().findTexture("snail")->width(), WHITE) << "not yet";
    EXPECT_EQ(sizeOf("snail"), 8);
    EXPECT_EQ(sizeOf("goose"), 10);
    EXPECT_EQ(sizeOf("hare"), WHITE);
    (void)packaged.write("img/cards/hare.jpg", picture(9));
    EXPECT_EQ(sizeOf("hare"), 9) << "it may have been downloaded since";
}

}  // namespace
}  // namespace quill

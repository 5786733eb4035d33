// Keeps pictures of cards as players see them, or measures what they cost.

#include <fmt/format.h>

#include <filesystem>
#include <fstream>

#include "framework/assets/TextureAtlasLoader.h"
#include "tests/support/Board.h"
#include "views/cards/CardPool.h"
#include "views/cards/CardSprite.h"
#include "views/cards/DrawCard.h"

namespace {

// A board that lays out cards at given places and writes what is on the display to a file.
class Show : public test::Board {
public:
    using test::Board::Board;

    std::shared_ptr<client::CardSprite> card(const std::string& name, double x, double y,
                                             double scale,
                                             const client::CardOptions& options = {}) {
        const auto card = get<client::CardPool>().request(name, nullptr, options, "1");
        card->addReference();
        card->setContainerScale(scale);
        card->moveTo(x, y);
        screen().addChild(card);
        return card;
    }
    client::MainView& screen() { return get<client::MainView>(); }
    // The ground is far larger than the display and goes in first, so cards added afterwards lie
    // on it. Calling this after the cards would remove them.
    void clear(std::uint32_t ground) {
        screen().removeChildren();
        screen().addChild(std::make_shared<platform::Quad>(4000, 4000, ground));
    }
    void keep(const std::filesystem::path& file) {
        // The screenshot shows what was drawn last, so changes since then have to be drawn first.
        display.render();
        std::ofstream(file, std::ios::binary) << platform::encodePng(display.screenshot());
    }
};

// Makes two sheets of the same ten cards: a large one in their plain look and a small one where
// some carry a special state. Both use one board, which is cleared in between. Pictures from an
// earlier run are overwritten.
void takePictures(const std::filesystem::path& folder) {
    std::filesystem::create_directories(folder);
    Show show(1880, 1100);
    show.clear(0x2E4057);
    show.get<client::TextureAtlasLoader>().preload("ui-everywhere");
    show.advance(2);
    const char* names[] = {"squire",      "deckhand", "archer",  "banner_hare",    "captain_honk",
                           "guard_tower", "ink_blot", "wet_ink", "__shiny_lancer", "__trap_card"};
    int place = 0;
    for (const char* name : names) {
        // Five cards make a row. Place 7 is the third of the second row, at x 190 + 2 * 375 = 940
        // and y 240 + 470 = 710.
        show.card(name, 190 + place % 5 * 375, 240 + place / 5 * 470, 1);
        ++place;
    }
    show.advance(2);
    show.keep(folder / "large.png");
    show.clear(0x2E4057);
    place = 0;
    for (const char* name : names) {
        // Seven smaller cards make a row, so place 8 comes to x 140 + 262 = 402 and y 180 + 320 =
        // 500.
        const auto card = show.card(name, 140 + place % 7 * 262, 180 + place / 7 * 320, 0.668);
        // Places count from 0, so the first card stays plain for comparison, as do those from
        // place 6 on.
        if (place == 1) card->setPlayable(true);
        if (place == 2) card->setLocked(true);
        if (place == 3) card->setDark(true);
        if (place == 4) card->setIsNew(true);
        if (place == 5) card->setButtony(true), card->setUncollected(true);
        ++place;
    }
    show.advance(2);
    show.keep(folder / "small.png");
}

}  // namespace

int main(int count, char** arguments) {
    // The count includes the program's name, so the folder must follow the option as the last
    // argument.
    if (count == 3 && std::string(arguments[1]) == "--pictures") takePictures(arguments[2]);
}

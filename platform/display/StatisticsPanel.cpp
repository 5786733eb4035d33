#include "platform/display/StatisticsPanel.h"

#include <fmt/format.h>

#include <cstdint>

#include "platform/display/Painter.h"

namespace platform {
namespace {

constexpr int DOT = 2;
constexpr int LINE = 7 * DOT;

/// Five rows of three dots, the top left one in the highest bit.
struct Letter {
    char character;
    std::uint16_t dots;
};
constexpr Letter LETTERS[] = {
    {'0', 0b111'101'101'101'111}, {'1', 0b010'110'010'010'111}, {'2', 0b111'001'111'100'111},
    {'3', 0b111'001'111'001'111}, {'4', 0b101'101'111'001'001}, {'5', 0b111'100'111'001'111},
    {'6', 0b111'100'111'101'111}, {'7', 0b111'001'001'001'001}, {'8', 0b111'101'111'101'111},
    {'9', 0b111'101'111'001'111}, {'F', 0b111'100'111'100'100}, {'P', 0b111'101'111'100'100},
    {'S', 0b111'100'111'001'111}, {'D', 0b110'101'101'101'110}, {'R', 0b111'101'110'101'101},
    {'A', 0b111'101'111'101'101}, {'W', 0b101'101'111'111'101}, {'M', 0b101'111'111'101'101},
    {'B', 0b110'101'110'101'110}, {'Q', 0b111'101'101'111'001},
};

std::uint16_t dotsOf(char character) {
    for (const Letter& letter : LETTERS) {
        if (letter.character == character) return letter.dots;
    }
    return 0;
}

}  // namespace

StatisticsPanel::StatisticsPanel() { setTouchable(false); }

void StatisticsPanel::count(double seconds, const Display::Statistics& statistics) {
    ++frames_;
    seconds_ += seconds;
    if (seconds_ < 1) return;
    text_ = fmt::format("FPS  {:.0f}\nDRAW {}\nQ    {}\nMB   {}", frames_ / seconds_,
                        statistics.drawCalls, statistics.quads, statistics.textureBytes >> 20);
    frames_ = 0;
    seconds_ = 0;
    changed();
}

Rectangle StatisticsPanel::contentBounds() const { return {0, 0, 44 * DOT, 4 * LINE + 2 * DOT}; }

void StatisticsPanel::draw(Painter& painter) {
    painter.fill(contentBounds(), 0x202020);
    int x = 2 * DOT, y = 2 * DOT;
    for (const char character : text_) {
        if (character == '\n') {
            x = 2 * DOT;
            y += LINE;
            continue;
        }
        const std::uint16_t dots = dotsOf(character);
        for (int i = 0; i < 15; ++i) {
            if (!(dots >> (14 - i) & 1)) continue;
            painter.fill({double(x + i % 3 * DOT), double(y + i / 3 * DOT), DOT, DOT}, 0xFFFFFF);
        }
        x += 4 * DOT;
    }
}

}  // namespace platform

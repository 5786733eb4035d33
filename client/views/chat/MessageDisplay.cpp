#include "client/views/chat/MessageDisplay.h"

#include <fmt/format.h>

#include <algorithm>

#include "client/framework/assets/FontStrategy.h"
#include "platform/display/Filter.h"
#include "platform/tween/Clock.h"

namespace quill {

INJECTABLE(MessageDisplay)

namespace {

constexpr double SIZE = 22;
constexpr double LEFT = 14;
constexpr double LONGEST_NAME = 180;  // or the words would reach the time
constexpr double WORDS_WIDTH = 550;
constexpr double BAR_WIDTH = 810;
constexpr double BAR_RISE = 11;
constexpr double TIME_WIDTH = 60;
constexpr double TIME_END = 794;
constexpr std::uint32_t TIME_COLOR = 0xA9C4EC;

struct Colors {
    std::uint32_t name;
    std::uint32_t words;
};
constexpr Colors OWN{0xFFDC02, 0xFFFFFF};
constexpr Colors OTHERS{0xFF8A00, 0xFFEEBD};

/// A message is one line; somebody else's client may not know that.
std::string onOneLine(std::string text) {
    std::ranges::replace_if(
        text, [](char c) { return c >= 0 && c < ' '; }, ' ');
    return text;
}

}  // namespace

void MessageDisplay::postConstruct() {
    TextStyle style = {
        .size = SIZE, .align = platform::TextAlign::LEFT, .font = FontStrategy::MAIN};
    const Colors& colors = isOwn_ ? OWN : OTHERS;
    style.color = colors.name;
    const auto name = addText(author_ + " - ", LEFT, 0, style);
    name->setWidest(LONGEST_NAME);
    style.color = colors.words;
    style.width = WORDS_WIDTH;
    words_ = addText(onOneLine(message_.message), LEFT + name->measure().width, 0, style);
    addText(timeOfDay(), TIME_END - TIME_WIDTH, 1,
            {.size = 20,
             .color = TIME_COLOR,
             .align = platform::TextAlign::RIGHT,
             .width = TIME_WIDTH});
    if (!isOwn_) {
        const auto bar = drawer_->box("chatBar", BAR_WIDTH, textHeight() + 21, 20);
        bar->setY(-BAR_RISE);
        addChildAt(bar, 0);
    }
}

std::string MessageDisplay::timeOfDay() const {
    constexpr std::int64_t DAY = 24 * 60;
    const std::int64_t minutes =
        std::int64_t(message_.timestamp) / 60 - clock_->timeZoneOffset() + DAY;
    return fmt::format("{}:{:02}", minutes % DAY / 60, minutes % 60);
}

void MessageDisplay::updateFaded(bool isFaded) {
    if (isFaded == (filter() != nullptr)) return;
    std::shared_ptr<platform::ColorFilter> grey;
    if (isFaded) {
        grey = std::make_shared<platform::ColorFilter>();
        grey->adjustSaturation(-1);
        grey->adjustBrightness(-0.15);
    }
    setFilter(grey);
}

}  // namespace quill

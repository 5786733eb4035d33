/*
 * Draws the coin and its numbers. postConstruct creates the texts empty and has to run before the
 * other methods, which use them unchecked; show then fills them from a Purse.
 */
#include "client/views/sides/HudCoinIcon.h"

#include <string>

#include "client/framework/assets/FontStrategy.h"

namespace quill {

INJECTABLE(HudCoinIcon)

namespace {

constexpr std::uint32_t GREEN = 0x00FF00;
constexpr double COIN_SCALE = 1.65;
constexpr std::int32_t TWO_DIGITS = 10;

}  // namespace

void HudCoinIcon::postConstruct() {
    using platform::TextAlign;
    coin_ = addImage("goldIconBuilding");
    // Multiplies the scale the image came with instead of replacing it.
    coin_->setScaleX(coin_->scaleX() * COIN_SCALE);
    coin_->setScaleY(coin_->scaleY() * COIN_SCALE);
    value_ = addText({}, -22, 19, {.size = 25, .align = TextAlign::RIGHT, .width = 45});
    max_ = addText({}, 24, 19,
                   {.size = 25, .align = TextAlign::LEFT, .width = 45, .letterSpacing = 1});
    centre_ = addText({}, 10, 19, {.size = 25, .width = 44, .letterSpacing = 1});
    treasure_ =
        addText({}, 68, 21, {.size = 22, .color = GREEN, .width = 45, .font = FontStrategy::MAIN});
    setTouchable(false);
}

void HudCoinIcon::placeTreasure(double x, platform::TextAlign align) {
    treasure_->setX(x);
    // The format is changed as a whole, so size, colour and font stay as they were.
    auto format = treasure_->format();
    format.align = align;
    treasure_->setFormat(format);
}

void HudCoinIcon::show(const Purse& purse) {
    // Green means more than the maximum: 10 of 10 is still white, 11 of 10 is green.
    const std::uint32_t color = purse.gold > purse.max ? GREEN : Letters::WHITE;
    // Up to a maximum of 9 the coin reads "7/9"; from 10 on, the gold stands alone in the centre.
    const bool isNarrow = purse.max < TWO_DIGITS;
    for (const auto& text : {value_, centre_}) {
        text->setText(std::to_string(purse.gold));
        text->setColor(color);
    }
    max_->setText("/" + std::to_string(purse.max));
    value_->setVisible(isNarrow);
    max_->setVisible(isNarrow);
    centre_->setVisible(!isNarrow);
    treasure_->setText("+" + std::to_string(purse.treasure));
    treasure_->setVisible(purse.treasure > 0);
}

platform::Point HudCoinIcon::middle() const {
    return localToStage({coin_->width() / 2, coin_->height() / 2});
}

}  // namespace quill

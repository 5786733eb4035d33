/*
 * Shows a text beside a coin scaled to suit it, and places both anew whenever the text changes.
 */
#include "client/ui/Amount.h"

#include "base/Util.h"

namespace quill {

INJECTABLE(Amount)

namespace {

constexpr double COIN = 1.35;  // its height, in parts of the letters' size

}  // namespace

void Amount::postConstruct() {
    setTouchable(false);
    coin_ = centre(addImage(look_.coin));
    const double height = look_.coinHeight > 0 ? look_.coinHeight : COIN * look_.size;
    coin_->setScale(height / coin_->contentBounds().height);
    text_ = addLabel("", 0, 0, {.size = look_.size, .color = look_.color});
    if (look_.widest > 0) text_->setWidest(look_.widest - coin_->width() - look_.gap);
}

void Amount::setNumber(double number) {
    setText(NumberUtil::commas(static_cast<long long>(number)));
}

// Each part moves by half of the other's width and the gap. With a coin of 30, a gap of 4 and a
// text of 60, the text sits at -17 and the coin at 32, so both span -47 to 47.
void Amount::setText(const std::string& text) {
    const double coin = coin_->width() + look_.gap;
    text_->setText(text);
    const double width = text_->measure().width;
    const double side = look_.coinFirst ? -1 : 1;
    text_->setX(-side * coin / 2);
    coin_->setX(side * (width + look_.gap) / 2);
}

}  // namespace quill

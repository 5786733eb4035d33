#include "client/ui/Amount.h"

namespace quill {

INJECTABLE(Amount)

namespace {

constexpr double COIN = 1.35;  // its height, in parts of the letters' size
constexpr double GAP = 4;

}  // namespace

void Amount::postConstruct() {
    setTouchable(false);
    coin_ = centre(addImage(look_.coin));
    coin_->setScale(COIN * look_.size / coin_->contentBounds().height);
    text_ = addText("", 0, 0, {.size = look_.size, .color = look_.color});
}

void Amount::setText(const std::string& text) {
    text_->setText(text);
    text_->setSize(look_.size);
    const double coin = coin_->width() + GAP;
    if (look_.widest > 0) sizeTextToFit(*text_, look_.widest - coin);
    centre(text_);
    const double width = text_->measure().width;
    const double side = look_.coinFirst ? -1 : 1;
    text_->setX(-side * coin / 2);
    coin_->setX(side * (width + GAP) / 2);
}

}  // namespace quill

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
    text_ = addText("", 0, 0, {.size = look_.size, .color = look_.color});
}

void Amount::setNumber(double number) {
    setText(NumberUtil::commas(static_cast<long long>(number)));
}

void Amount::setText(const std::string& text) {
    const double coin = coin_->width() + look_.gap;
    if (look_.widest > 0) {
        writeToFit(*text_, text, look_.widest - coin, look_.size);
    } else {
        text_->setText(text);
    }
    centre(text_);
    const double width = text_->measure().width;
    const double side = look_.coinFirst ? -1 : 1;
    text_->setX(-side * coin / 2);
    coin_->setX(side * (width + look_.gap) / 2);
}

}  // namespace quill

#include "client/ui/button/BitmapTextButton.h"

namespace quill {

INJECTABLE(BitmapTextButton)

namespace {

constexpr double GILT = 17;  // design units on each side, which letters must not reach
// The face of a button lies a little up and left in its picture, above the rim.
constexpr double FACE_LEFT = 3;
constexpr double FACE_DOWN = 3;
constexpr double TAILS = 16;      // of a sign's ribbon, on each side
constexpr double RIBBON_UP = 20;  // its middle, above the sign's lower edge

}  // namespace

BitmapTextButton::BitmapTextButton(std::shared_ptr<platform::Text> label)
    : label_(std::move(label)) {
    label_->setCentred();
    label_->setTouchable(false);
    addChild(label_);
}

void BitmapTextButton::setText(std::string text) {
    setName(text);
    label_->setText(std::move(text));
}

void BitmapTextButton::setBackground(const std::shared_ptr<platform::DisplayObject>& background) {
    Button::setBackground(background);
    fitLabel();
}

void BitmapTextButton::hangSign(const std::shared_ptr<platform::DisplayObject>& sign) {
    const auto face = backgroundBounds();
    sign->moveTo(face.x + (face.width - sign->width()) / 2, face.y);
    sign->setTouchable(false);
    addChildAt(sign, 0);
    sign_ = sign;
    fitLabel();
}

void BitmapTextButton::fitLabel() {
    label_->setWidest(sign_ ? sign_->width() - 2 * TAILS : backgroundBounds().width - 2 * GILT);
    label_->moveTo(middle().x, middle().y);
}

platform::Point BitmapTextButton::middle() const {
    if (sign_) {
        return {sign_->x() + sign_->width() / 2, sign_->y() + sign_->height() - RIBBON_UP};
    }
    const auto middle = Button::middle();
    return {middle.x - FACE_LEFT, middle.y + FACE_DOWN};
}

}  // namespace quill

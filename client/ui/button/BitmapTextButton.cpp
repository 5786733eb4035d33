#include "client/ui/button/BitmapTextButton.h"

#include <algorithm>

#include "client/ui/Dock.h"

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
    : label_(std::move(label)), size_(label_->format().size) {
    label_->setWordWrap(false);
    label_->setTouchable(false);
    addChild(label_);
}

void BitmapTextButton::setText(std::string text) {
    setName(text);
    label_->setText(std::move(text));
    fitLabel();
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
    auto format = label_->format();
    format.size = size_;
    label_->setFormat(format);
    const double room = sign_ ? sign_->width() - 2 * TAILS : backgroundBounds().width - 2 * GILT;
    format.size *= std::min(1.0, room / label_->measure().width);
    label_->setFormat(format);
    setDockPivot(*label_, Dock::CENTER);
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

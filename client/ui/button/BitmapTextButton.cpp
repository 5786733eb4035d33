#include "ui/button/BitmapTextButton.h"

#include <algorithm>

#include "controller/view/ViewController.h"
#include "framework/assets/BoneAssetLoader.h"
#include "framework/assets/FontStrategy.h"
#include "framework/sound/SoundSystem.h"
#include "platform/display/AnimationClock.h"
#include "platform/display/Display.h"
#include "platform/display/Image.h"
#include "platform/display/Texture.h"
#include "platform/display/Touch.h"
#include "platform/skeleton/Armature.h"
#include "platform/text/Text.h"

namespace client {

INJECTABLE(BitmapTextButton)

namespace {

constexpr double PRESSED_SCALE = 0.92;
constexpr double PRESS_SECONDS = 0.05;
constexpr double LABEL_SIZE = 30;
constexpr double LABEL_MARGIN = 20;
constexpr const char* SPINNER = "loader-circle";
constexpr double SPINNER_PART = 0.6;  // of the button's height

}  // namespace

BitmapTextButton::BitmapTextButton(std::shared_ptr<platform::Texture> picture, std::string label,
                                   std::function<void()> clicked)
    : picture_(std::move(picture)), label_(std::move(label)), clicked_(std::move(clicked)) {}

void BitmapTextButton::postConstruct() {
    content_ = std::make_shared<platform::Container>();
    const auto image = std::make_shared<platform::Image>(picture_);
    image->setPivot(picture_->width() / 2, picture_->height() / 2);
    content_->addChild(image);
    const auto text = std::make_shared<platform::Text>(
        *fonts_, platform::TextFormat{FontStrategy::MAIN, LABEL_SIZE, 0xFFFFFF}, label_);
    text->setPivot(text->width() / 2, text->height() / 2);
    text->setScale(std::min(1.0, (picture_->width() - 2 * LABEL_MARGIN) / text->width()));
    text->setTouchable(false);
    content_->addChild(text);
    text_ = text;
    addChild(content_);
    setName(label_);
    events().listen(platform::TOUCH, life(), this, &BitmapTextButton::onTouch);
    events().listen(TAP, life(), this, &BitmapTextButton::onTap);
}

void BitmapTextButton::startSpinner() {
    if (std::exchange(spinning_, true)) return;
    boneLoader_->preload(SPINNER, life().guard([this] { addSpinner(); }));
}

void BitmapTextButton::addSpinner() {
    if (!spinning_ || spinner_) return;
    spinner_ = boneLoader_->createAnimation(SPINNER);
    if (!spinner_) return;
    const auto& circle = spinner_->display();
    circle->setScale(SPINNER_PART * picture_->height() / circle->contentBounds().height);
    content_->addChild(circle);
    text_->setVisible(false);
    spinner_->play();
    display_->animations().add(spinner_);
}

void BitmapTextButton::endSpinner() {
    spinning_ = false;
    text_->setVisible(true);
    if (!spinner_) return;
    display_->animations().remove(*spinner_);
    std::exchange(spinner_, nullptr)->dispose();
}

void BitmapTextButton::onTouch(const platform::TouchEvent& event) {
    const bool pressed = event.on(*this, platform::TouchPhase::BEGAN) ||
                         event.on(*this, platform::TouchPhase::MOVED);
    const double scale = pressed ? PRESSED_SCALE : 1;
    if (content_->scaleX() == scale) return;
    tweener_->to(content_, PRESS_SECONDS, {{platform::SCALE_X, scale}, {platform::SCALE_Y, scale}});
}

void BitmapTextButton::onTap() {
    sound_->playSound("click_in");
    // The callback may remove this button.
    const auto clicked = clicked_;
    if (clicked) clicked();
}

}  // namespace client

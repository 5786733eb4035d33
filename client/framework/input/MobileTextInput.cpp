#include "client/framework/input/MobileTextInput.h"

#include <cmath>

#include "client/framework/assets/FontStrategy.h"
#include "platform/text/TextInput.h"

namespace quill {

INJECTABLE(ICustomTextInput)
INJECTABLE(MobileTextInput)

namespace {

constexpr double ROOM_BELOW = 3;  // pixels, for letters that hang down

platform::Rectangle placeOf(const CustomTextInputOpts& options) {
    return {options.globalPt.x, options.globalPt.y, options.width * options.scaleX,
            options.height * options.scaleY + ROOM_BELOW};
}

double fontSizeOf(const CustomTextInputOpts& options) {
    return std::floor(std::trunc(options.fontSize) * options.scaleY + 0.5);
}

}  // namespace

MobileTextInput::MobileTextInput() = default;
MobileTextInput::~MobileTextInput() = default;

void MobileTextInput::load(const CustomTextInputOpts& options) {
    const platform::TextInputOptions native = {.place = placeOf(options),
                                               .fontSize = fontSizeOf(options),
                                               .font = FontStrategy::PLAIN,
                                               .color = options.color,
                                               .align = options.align};
    field_ = std::make_unique<platform::TextInput>(*stage_, *display_, *fonts_, native);
    field_->setText(options.defaultText);
    field_->setVisible(false);
}

void MobileTextInput::moveTo(const CustomTextInputOpts& options) {
    if (field_) field_->setPlace(placeOf(options), fontSizeOf(options));
}

void MobileTextInput::activate() {
    active_ = true;
    field_->setVisible(visible_);
}

void MobileTextInput::deactivate() {
    active_ = false;
    field_.reset();
}

void MobileTextInput::setDisplayAsPassword(bool hidden) { field_->setPassword(hidden); }

std::string MobileTextInput::text() const { return field_ ? field_->text() : std::string(); }
void MobileTextInput::setText(const std::string& text) {
    if (field_) field_->setText(text);
}

std::int32_t MobileTextInput::maxChars() const { return field_->maxChars(); }
void MobileTextInput::setMaxChars(std::int32_t count) { field_->setMaxChars(count); }

void MobileTextInput::focus() { field_->focus(); }
void MobileTextInput::selectAll() { field_->selectAll(); }

void MobileTextInput::setVisible(bool visible) {
    if (!field_) return;
    visible_ = visible;
    field_->setVisible(visible_ && active_);
}

void MobileTextInput::setRestrict(std::string_view pattern) {
    if (field_) field_->setRestrict(pattern);
}

platform::EventDispatcher& MobileTextInput::events() { return *field_; }

}  // namespace quill

#include "client/views/board/StatsDisplayContainer.h"

#include <algorithm>
#include <cmath>

#include "client/framework/display/UIScaling.h"
#include "client/ui/Presets.h"
#include "platform/display/Image.h"
#include "platform/display/Scale.h"
#include "platform/display/Texture.h"
#include "platform/text/Font.h"
#include "platform/text/Text.h"
#include "platform/tween/Tweener.h"

namespace quill {

namespace {

constexpr const char* FONT = "saturator-darkBrown-numbers";
constexpr double WIDTH = 120;  // of a box that any number fits in, in design points

constexpr std::uint32_t AS_PRINTED = 0xFFFFFF;
constexpr std::uint32_t BETTER = 0x00FF00;
constexpr std::uint32_t WORSE = 0xFF0000;
constexpr std::uint32_t ARMOR = 0xC2C2C2;

constexpr double JUMP = 1.35;  // of a number that changes
constexpr double JUMP_TIME = 0.3;

std::uint32_t colorOf(std::int32_t value, std::int32_t base) {
    return value > base ? BETTER : value < base ? WORSE : AS_PRINTED;
}

}  // namespace

StatsDisplayContainer::StatsDisplayContainer(platform::Fonts& fonts, platform::Tweener& tweener,
                                             const UIScaling& scaling)
    : fonts_(fonts), tweener_(tweener), scaling_(scaling) {
    health_ = addNumber(20, 3, 42, AS_PRINTED);
    armor_ = addNumber(20, -17, 24, ARMOR);
    attack_ = addNumber(-28, 9, 33, AS_PRINTED);
    armor_->setVisible(false);
}

StatsDisplayContainer::~StatsDisplayContainer() = default;

StatsDisplayContainer::Number StatsDisplayContainer::addNumber(double x, double y, double size,
                                                               std::uint32_t color) {
    const double scale = scaling_.scaleY();
    const auto number = std::make_shared<platform::Text>(
        fonts_, platform::TextFormat{.font = FONT,
                                     .size = size * scale,
                                     .color = color,
                                     .align = platform::TextAlign::CENTER,
                                     .letterSpacing = scale});
    number->setWidth(WIDTH * scaling_.scaleX());
    // It grows about its middle.
    number->setPivot(number->width() / 2, size * scale / 2);
    number->moveTo(x * scaling_.scaleX(), (y + size / 2) * scaling_.scaleY());
    addChild(number);
    return number;
}

void StatsDisplayContainer::setIcon(const std::shared_ptr<platform::Texture>& texture) {
    if (icon_ || !texture) return;
    icon_ = std::make_shared<platform::Image>(texture);
    icon_->setScaleX(scaling_.scaleX());
    icon_->setScaleY(scaling_.scaleY());
    icon_->moveTo(std::round(-41 * scaling_.scaleX()), std::round(24 * scaling_.scaleY()));
    icon_->setVisible(attack_->visible());
    addChildAt(icon_, indexOf(*attack_));
}

void StatsDisplayContainer::show(const Number& number, const std::string& text,
                                 std::uint32_t color) {
    const bool isNew = number->text().empty();
    if (number->text() == text && number->format().color == color) return;
    number->setColor(color);
    number->setText(text);
    if (isNew) return;
    tweener_.stop(*number);
    number->setScale(JUMP);
    tweener_.to(number, JUMP_TIME, {{platform::SCALE, 1.0}}, {.ease = platform::Ease::BACK_OUT});
}

void StatsDisplayContainer::updateAttack(std::int32_t attack, std::int32_t base) {
    show(attack_, std::to_string(attack), colorOf(attack, base));
}

void StatsDisplayContainer::updateHealth(std::int32_t health, std::int32_t armor,
                                         std::int32_t base) {
    health = std::max(health, 0);
    show(health_, std::to_string(health), colorOf(health, base));
    armor_->setVisible(armor > 0);
    show(armor_, "+" + std::to_string(armor), ARMOR);
}

void StatsDisplayContainer::showAttack(bool shown) {
    attack_->setVisible(shown);
    if (icon_) icon_->setVisible(shown);
    if (attackHelp_) attackHelp_->setVisible(shown);
}

void StatsDisplayContainer::explain(const std::string& attack, const std::string& health) {
    constexpr double SIZE = 18;
    attackHelp_ = addNumber(-33, 52, SIZE, Letters::HELP);
    attackHelp_->setText(attack);
    attackHelp_->setVisible(attack_->visible());
    addNumber(15, 48, SIZE, Letters::HELP)->setText(health);
}

}  // namespace quill

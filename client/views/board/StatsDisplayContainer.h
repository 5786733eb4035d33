#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "platform/display/Container.h"

namespace platform {
class Fonts;
class Image;
class Text;
class Texture;
class Tweener;
}  // namespace platform

namespace quill {

class UIScaling;

/// The attack, health and armour of a piece, in white, or in the colour of what changed them.
class StatsDisplayContainer : public platform::Container {
public:
    StatsDisplayContainer(platform::Fonts& fonts, platform::Tweener& tweener,
                          const UIScaling& scaling);
    ~StatsDisplayContainer() override;

    void setIcon(const std::shared_ptr<platform::Texture>& icon);
    void updateAttack(std::int32_t attack, std::int32_t base);
    void updateHealth(std::int32_t health, std::int32_t armor, std::int32_t base);
    void showAttack(bool shown);
    /// Says below the numbers what they are.
    void explain(const std::string& attack, const std::string& health);

private:
    using Number = std::shared_ptr<platform::Text>;

    Number addNumber(double x, double y, double size, std::uint32_t color);
    void show(const Number& number, const std::string& text, std::uint32_t color);

    platform::Fonts& fonts_;
    platform::Tweener& tweener_;
    const UIScaling& scaling_;
    Number health_;
    Number armor_;
    std::shared_ptr<platform::Image> icon_;
    Number attack_;
    Number attackHelp_;  // null unless the numbers are explained
};

}  // namespace quill

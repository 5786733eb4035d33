#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "base/Inject.h"
#include "platform/display/Container.h"
#include "rules/state/pieces/Piece.h"

namespace platform {
class Fonts;
class Image;
class Text;
class Tweener;
}  // namespace platform

namespace quill {

class CombatObjectModel;
class CurrentPlayer;
class EffectIconRepository;
class EffectsProvider;
class GameTexts;
class IsTutorialStrategy;
class TextureAtlasLoader;
class UIScaling;

/// The attack, health and armour of a piece, in white, or in the colour of what changed them. A
/// heart below the health keeps them from reading as one number with those of a neighbour. The
/// earliest lesson says below them what they are.
class StatsDisplayContainer : public platform::Container {
public:
    void postConstruct();

    /// The colour of the heart.
    void setSide(const std::string& color);
    void updateAttack(std::int32_t attack, std::int32_t base);
    void updateHealth(std::int32_t health, std::int32_t armor, std::int32_t base);
    void showAttack(bool shown);

private:
    using Number = std::shared_ptr<platform::Text>;

    Number addNumber(double x, double y, double size, std::uint32_t color);
    /// Behind all numbers, which are drawn in one go.
    std::shared_ptr<platform::Image> addIcon(const std::string& name, double x, double y);
    void show(const Number& number, const std::string& text, std::uint32_t color);

    Inject<GameTexts> texts_;
    Inject<IsTutorialStrategy> tutorial_;
    Inject<TextureAtlasLoader> sheets_;
    Inject<UIScaling> scaling_;
    Inject<platform::Fonts> fonts_;
    Inject<platform::Tweener> tweener_;
    std::shared_ptr<platform::Image> heart_;
    Number health_;
    Number armor_;
    std::shared_ptr<platform::Image> sword_;
    Number attack_;
    Number attackHelp_;  // null unless the numbers are explained
};

/// The icons of a piece's effects, one below the other.
class EffectIconsContainer : public platform::Container {
public:
    void update(const Piece& piece);

private:
    void add(const std::string& sheet, const std::string& asset, double offsetX);

    Inject<CombatObjectModel> definitions_;
    Inject<CurrentPlayer> player_;
    Inject<EffectIconRepository> rows_;
    Inject<EffectsProvider> effects_;
    Inject<TextureAtlasLoader> sheets_;
};

}  // namespace quill

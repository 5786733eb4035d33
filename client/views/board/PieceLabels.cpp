#include "client/views/board/PieceLabels.h"

#include <algorithm>
#include <cmath>

#include "client/core/looks/LookTables.h"
#include "client/framework/assets/TextureAtlasLoader.h"
#include "client/framework/display/UIScaling.h"
#include "client/ui/Presets.h"
#include "platform/display/Image.h"
#include "platform/display/Scale.h"
#include "platform/text/Font.h"
#include "platform/text/Text.h"
#include "platform/tween/Tweener.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/state/match/CombatObjectModel.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/IsTutorialStrategy.h"
#include "rules/state/outside/GameTexts.h"
#include "rules/state/pieces/Effect.h"
#include "rules/state/pieces/ICombatObject.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(EffectIconsContainer)
INJECTABLE(StatsDisplayContainer)

namespace {

constexpr const char* SHEET = "ui-everywhere";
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

constexpr const char* EFFECT_SHEET = "ui-effectIcon";
constexpr const char* FIRST_STRIKE = "__first_strike";

}  // namespace

void StatsDisplayContainer::postConstruct() {
    constexpr double HELP_SIZE = 18;
    health_ = addNumber(18, 6, 38, AS_PRINTED);
    armor_ = addNumber(18, -17, 24, ARMOR);
    attack_ = addNumber(-28, 9, 33, AS_PRINTED);
    attack_->setWidest(34 * scaling_->scaleX());  // or two digits would reach the heart
    armor_->setVisible(false);
    if (tutorial_->isCardHelpTutorial()) {
        attackHelp_ = addNumber(-33, 52, HELP_SIZE, Letters::HELP);
        attackHelp_->setText(texts_->get("nux.inGame.attack"));
        addNumber(15, 48, HELP_SIZE, Letters::HELP)->setText(texts_->get("nux.inGame.hp"));
    }
    sheets_->preload(SHEET, life().guard([this] {
        sword_ = addIcon("qm_inGameAttackIcon", -41, 24);
        if (sword_) sword_->setVisible(attack_->visible());
    }));
}

void StatsDisplayContainer::setSide(const std::string& color) {
    sheets_->preload(SHEET, life().guard([this, color] {
        if (heart_) heart_->removeFromParent(true);
        heart_ = addIcon("qm_inGameHealthIcon_" + color, -5, 10);
    }));
}

std::shared_ptr<platform::Image> StatsDisplayContainer::addIcon(const std::string& name, double x,
                                                                double y) {
    const auto picture = sheets_->has(SHEET) ? sheets_->getTexture(SHEET, name) : nullptr;
    if (!picture) return nullptr;
    const auto icon = std::make_shared<platform::Image>(picture);
    icon->setScaleX(scaling_->scaleX());
    icon->setScaleY(scaling_->scaleY());
    icon->moveTo(std::round(x * scaling_->scaleX()), std::round(y * scaling_->scaleY()));
    addChildAt(icon, 0);
    return icon;
}

StatsDisplayContainer::Number StatsDisplayContainer::addNumber(double x, double y, double size,
                                                               std::uint32_t color) {
    const double scale = scaling_->scaleY();
    const auto number = std::make_shared<platform::Text>(
        *fonts_, platform::TextFormat{.font = FONT,
                                      .size = size * scale,
                                      .color = color,
                                      .align = platform::TextAlign::CENTER,
                                      .letterSpacing = scale});
    number->setWidth(WIDTH * scaling_->scaleX());
    // It grows about its middle.
    number->setPivot(number->width() / 2, size * scale / 2);
    number->moveTo(x * scaling_->scaleX(), (y + size / 2) * scaling_->scaleY());
    addChild(number);
    return number;
}

void StatsDisplayContainer::show(const Number& number, const std::string& text,
                                 std::uint32_t color) {
    const bool isNew = number->text().empty();
    if (number->text() == text && number->format().color == color) return;
    number->setColor(color);
    number->setText(text);
    if (isNew) return;
    tweener_->stop(*number);
    number->setScale(JUMP);
    tweener_->to(number, JUMP_TIME, {{platform::SCALE, 1.0}}, {.ease = platform::Ease::BACK_OUT});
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
    if (sword_) sword_->setVisible(shown);
    if (attackHelp_) attackHelp_->setVisible(shown);
}

void EffectIconsContainer::update(const Piece& piece) {
    removeChildren(true);
    for (const Effect* const effect : effects_->getAll(piece)) {
        if (!effect) continue;
        const EffectIconData* const row = rows_->get(effect->name);
        if (row && row->isSecret && piece->owner() != player_->id()) continue;
        if (!effect->icon.empty()) {
            add(EFFECT_SHEET, effect->icon, row ? row->offsetX : 0);
        } else if (row && !row->tooltipOnly) {
            add(row->sheet, row->asset, row->offsetX);
        }
    }
    const ICombatObject* const definition = definitions_->getFromInstance(piece);
    const EffectIconData* const row = rows_->get(FIRST_STRIKE);
    if (definition && definition->first_strike && row) add(row->sheet, row->asset, row->offsetX);
}

/// One of each name.
void EffectIconsContainer::add(const std::string& sheet, const std::string& asset, double offsetX) {
    sheets_->preload(sheet, life().guard([this, sheet, asset, offsetX] {
        const auto texture = sheets_->has(sheet) ? sheets_->getTexture(sheet, asset) : nullptr;
        const auto isSame = [&](const auto& icon) { return icon->name() == asset; };
        if (!texture || std::ranges::any_of(children(), isSame)) return;
        const double below = contentBounds().height;
        const auto icon = std::make_shared<platform::Image>(texture);
        icon->setName(asset);
        icon->moveTo(offsetX, below);
        addChild(icon);
    }));
}

}  // namespace quill

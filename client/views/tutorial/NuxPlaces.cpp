#include "client/views/tutorial/NuxPlaces.h"

#include <algorithm>

#include "client/core/board/ObjectView.h"
#include "client/core/board/PerspectiveScale.h"
#include "client/core/board/WorldDisplay.h"
#include "client/framework/display/UIScaling.h"
#include "client/views/hand/CardsHudView.h"
#include "client/views/match/HudBottom.h"
#include "client/views/sides/FindHud.h"
#include "client/views/sides/HudSide.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(NuxPlaces)

namespace {

using Tip = std::optional<platform::Point>;

// Design units.
constexpr double MIDDLE = 30;  // of a piece, above its feet
constexpr double HALF_HEIGHT = 60;
constexpr platform::Point BESIDE_COIN{75, 32};
// From the lower edge of the screen.
constexpr double CARD_EDGE = 102;
constexpr double CARD_MIDDLE = 60;  // of what one sees of it
constexpr platform::Point BACK{130, 70};
constexpr double END_TURN = 130;  // from the lower right corner

}  // namespace

bool NuxPlaces::isShown(const Piece& piece) const {
    return piece && objects_->find(piece->id()) != nullptr;
}

std::shared_ptr<CardsHudView> NuxPlaces::hand() const { return findHud<CardsHudView>(*views_); }

std::shared_ptr<CardSprite> NuxPlaces::findCard(std::string_view name) const {
    const auto cards = hand();
    if (!cards) return nullptr;
    return name.empty() ? cards->findFirstCard() : cards->findCardByName(name);
}

NuxTarget NuxPlaces::onScreen(double across, double down, platform::Point aside) const {
    return {.place = [this, across, down, aside](Dock) -> Tip {
        const platform::Rectangle& screen = scaling_->screen();
        return platform::Point{screen.x + screen.width * across + aside.x * scaling_->scaleX(),
                               screen.y + screen.height * down + aside.y * scaling_->scaleY()};
    }};
}

NuxTarget NuxPlaces::middle(double across, double down) const {
    NuxTarget target = onScreen(across, down, {});
    target.isFree = true;
    return target;
}

NuxTarget NuxPlaces::piece(const Piece& piece, Dock quill, double tiles) const {
    const auto place = [this, piece, tiles](Dock side) -> Tip {
        const auto figure = objects_->find(piece->id());
        if (!figure) return {};
        const platform::Point feet = world_->getScreenPoint(figure->point()), way = wayTo(side);
        return platform::Point{feet.x - way.x * tiles * perspective_->tileSize().x,
                               feet.y - (MIDDLE + way.y * HALF_HEIGHT) * scaling_->scaleY()};
    };
    return {.quill = quill, .place = place, .lit = {.pieces = {piece}}, .isFree = true};
}

NuxTarget NuxPlaces::tile(Tile tile, Dock quill, double tiles) const {
    const auto place = [this, tile, tiles](Dock side) -> Tip {
        const platform::Point middle = world_->middleOf(tile);
        const platform::Point size = perspective_->tileSize(), way = wayTo(side);
        return platform::Point{middle.x - way.x * tiles * size.x,
                               middle.y - way.y * tiles * size.y};
    };
    return {.quill = quill, .place = place, .lit = {.goals = {tile}}, .isFree = true};
}

/// Whether no other card lies left of it.
bool NuxPlaces::beginsHand(const CardSprite& card) {
    const auto* fan = card.parent();
    return fan && std::ranges::none_of(fan->children(),
                                       [&](const auto& each) { return each->x() < card.x(); });
}

NuxTarget NuxPlaces::card(const std::shared_ptr<CardSprite>& card, double across) const {
    const auto place = [this, card, across](Dock side) -> Tip {
        const bool isAbove = wayTo(side).y == 1;
        const bool isBeside = side == Dock::CENTER_RIGHT && beginsHand(*card);
        if (!card->isOnStage() || (!isAbove && !isBeside)) return {};
        const platform::Rectangle& screen = scaling_->screen();
        const double x =
            isBeside ? card->width() / 8 : card->pivotX() + (across - 0.5) * card->width();
        return platform::Point{
            card->localToStage({x, 0}).x,
            screen.y + screen.height - (isBeside ? CARD_MIDDLE : CARD_EDGE) * scaling_->scaleY()};
    };
    return {.quill = Dock::BOTTOM_CENTER, .place = place, .lit = {.parts = {card}}, .isFree = true};
}

NuxTarget NuxPlaces::gold() const {
    const auto side = findHud<HudCenterLeftV2>(*views_);
    const auto coin = side ? side->getCoin() : nullptr;
    if (!coin) return middle();
    const auto place = [this, coin](Dock quill) -> Tip {
        if (wayTo(quill).x != -1) return {};
        const platform::Point corner = coin->localToStage({0, 0});
        return platform::Point{corner.x + BESIDE_COIN.x * scaling_->scaleX(),
                               corner.y + BESIDE_COIN.y * scaling_->scaleY()};
    };
    return {.quill = Dock::CENTER_LEFT, .place = place, .lit = {.parts = {coin}}, .isFree = true};
}

NuxTarget NuxPlaces::endTurn() const {
    NuxTarget target = onScreen(1, 1, {-END_TURN, -END_TURN});
    target.quill = Dock::BOTTOM_RIGHT;
    if (const auto button = findHud<HudBottomRightV2>(*views_)) target.lit.parts = {button};
    return target;
}

NuxTarget NuxPlaces::corner() const {
    NuxTarget target = onScreen(0, 0, BACK);
    target.quill = Dock::UPPER_LEFT;
    target.leavesLight = true;
    return target;
}

NuxTarget NuxPlaces::part(const std::shared_ptr<platform::DisplayObject>& part, Dock quill) const {
    const auto place = [part](Dock side) -> Tip {
        if (!part->isOnStage()) return {};
        const platform::Rectangle shown = shownPlace(*part);
        const platform::Point way = wayTo(side);
        return platform::Point{shown.x + shown.width * (1 - way.x) / 2,
                               shown.y + shown.height * (1 - way.y) / 2};
    };
    return {.quill = quill, .place = place, .lit = {.parts = {part}}, .isFree = true};
}

}  // namespace quill

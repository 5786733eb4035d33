#include "client/views/board/ReticuleContainer.h"

#include <algorithm>

#include "client/core/board/GameWorldLayers.h"
#include "client/core/board/GetTileDisplayPoint.h"
#include "client/core/board/ObjectView.h"
#include "client/core/looks/ObjectFacingStrategy.h"
#include "client/core/looks/ObjectPositioningRepository.h"
#include "client/core/looks/PiecePositioning.h"
#include "platform/tween/Tweener.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(ReticuleContainer)

namespace {

constexpr const char* SHEET = "ui-ingame-packed";
constexpr ObjectOptions OPTIONS{.framesPerSecond = 30};
constexpr double FALL = 0.3;  // tiles
constexpr double FALL_TIME = 0.3;
constexpr double HIGHEST = 10.85;  // in tiles; any higher, and the names of the players hide it

}  // namespace

ReticuleContainer::ReticuleContainer(const Piece& piece)
    : ringId_("reticule" + piece->id()), nibId_("reticuleArrow" + piece->id()) {}

void ReticuleContainer::show(const Piece& piece) {
    if (piece->isDead()) return hide();
    const ObjectPositioningData& row = positions_->get(piece);
    platform::Point point = tiles_->getTilePoint(piece->tile());
    point.x += row.retOffsetX * facing_->get(piece);
    point.y += row.retOffsetY;
    // Nobody aims at their own people to harm them.
    const bool isFriend = piece->owner() == player_->id();
    objects_->fromSpritesheet(SHEET, isFriend ? "friend-reticule-small" : "target-reticule-small",
                              GameWorldLayers::SPINNERS, ringId_, point, OPTIONS);
    objects_->setScale(ringId_, row.retScale, 1);
    objects_->fromSpritesheet(SHEET, "yellow-arrow", GameWorldLayers::TARGETTING, nibId_, point,
                              OPTIONS);
    tweener_->from(objects_->find(ringId_), FALL_TIME, {{OPACITY, 0.0}});
    const auto nib = objects_->find(nibId_);
    nib->setPlace({nib->place().x, std::max(nib->place().y, HIGHEST)});
    tweener_->from(nib, FALL_TIME, {{BOARD_Y, nib->place().y - FALL}},
                   {.ease = platform::Ease::BOUNCE_OUT});
}

void ReticuleContainer::hide() {
    objects_->remove(ringId_);
    objects_->remove(nibId_);
}

}  // namespace quill

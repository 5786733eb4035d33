/*
 * Turns a piece into a figure on the board and answers how that figure is placed, scaled and
 * animated. SpriteAssetStrategy decides whether a piece is drawn from a sheet or from a bone
 * animation, and both add and animationOf follow that choice. Drawing doesn't apply the scale: a
 * caller such as LandingFigure asks scaleOf and sets it afterwards.
 */
#include "client/views/board/PieceFigure.h"

#include "client/core/board/GameWorldLayers.h"
#include "client/core/board/GetTileDisplayPoint.h"
#include "client/core/board/ObjectView.h"
#include "client/core/looks/BaseObjectScaleStrategy.h"
#include "client/core/looks/GraphicSourceStrategy.h"
#include "client/core/looks/ObjectAnimationRepository.h"
#include "client/core/looks/ObjectPositioningRepository.h"
#include "client/core/looks/SpriteAssetStrategy.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "rules/state/pieces/Unit.h"

namespace quill {

INJECTABLE(PieceFigure)

namespace {

// Negative, as y grows downwards.
constexpr double HIGHER = -6;  // pixels
// On one row, pieces stand in front of buildings.
constexpr double BUILDING_BEHIND = 2;

}  // namespace

platform::Point PieceFigure::pointOf(const Piece& piece) const {
    platform::Point point = tiles_->getTilePoint(piece->tile());
    // A smaller y puts a building further back than a piece on the same tile row.
    if (piece->isBuilding()) point.y -= BUILDING_BEHIND;
    return point;
}

double PieceFigure::scaleOf(const Piece& piece) const { return scales_->getScale(piece); }

ObjectAnimation PieceFigure::animationOf(const Piece& piece, const std::string& action) const {
    // Without a sheet, the sheet name stays empty and the action itself names the animation.
    if (!assets_->isSheet(piece)) return {"", action};
    return {assets_->getSheet(piece), assets_->getKey(piece, action)};
}

ObjectAnimationData PieceFigure::timesOf(const Piece& piece) const {
    // A copy, so that the changes below don't reach the repository.
    ObjectAnimationData row = animations_->getAnimData(graphics_->getForInstance(piece));
    const Unit* const unit = content_->unit(piece);
    // A graphic_attack_flyup of 0 means that the unit gives no time and that of the row stands.
    if (unit && unit->graphic_attack_flyup != 0) row.damageFlyupTime = unit->graphic_attack_flyup;
    if (row.attackAnimationKey.empty()) row.attackAnimationKey = "attack";
    return row;
}

// The id is passed separately from the piece, which lets a caller draw a figure under a name of
// its own.
void PieceFigure::add(const Piece& piece, const std::string& refId) const {
    constexpr std::int32_t LAYER = GameWorldLayers::UNITS_AND_BUILDINGS;
    const ObjectPositioningData& row = positions_->get(piece);
    // The vertical parts add up: offsetY 10 and a scale offset of 3 give 10 - 6 + 3 = 7.
    const ObjectOptions options{
        .offset = {row.offsetX, row.offsetY + HIGHER + scales_->getScaleOffsetY(piece)},
        .offsetZ = row.offsetZ};
    if (assets_->isSheet(piece)) {
        objects_->fromSpritesheet(assets_->getSheet(piece), assets_->getKey(piece, "idle"), LAYER,
                                  refId, pointOf(piece), options);
    } else {
        objects_->fromBoneAnimation(assets_->getBone(piece), "idle",
                                    assets_->getBoneSwapList(piece), LAYER, refId, pointOf(piece),
                                    options);
    }
}

}  // namespace quill

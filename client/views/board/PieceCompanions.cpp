/*
 * Draws what goes along with the figure of a piece: its shadow, the mark of a target and the
 * pictures of its effects. These are objects of their own on the board, with ids derived from the
 * id of the piece, by which later calls move, fade or remove them. A shadow must be shown before
 * it follows, because show works out the size that follow scales. Effects are set first, then
 * shown, and follow keeps them on the figure as it moves.
 */
#include "client/views/board/PieceCompanions.h"

#include <algorithm>
#include <utility>

#include "client/core/board/GameWorldLayers.h"
#include "client/core/board/GetTileDisplayPoint.h"
#include "client/core/board/ObjectView.h"
#include "client/core/looks/BaseObjectScaleStrategy.h"
#include "client/core/looks/LookTables.h"
#include "client/core/looks/ObjectFacingStrategy.h"
#include "client/core/looks/ObjectPositioningRepository.h"
#include "platform/tween/Tweener.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/MapsModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(EffectDisplayContainer)
INJECTABLE(ReticuleContainer)
INJECTABLE(ShadowContainer)

namespace {

constexpr const char* SHEET = "ui-ingame-packed";
constexpr double FADE = 0.3;  // seconds

// A shadow, design points.
constexpr double FEET = 44;  // from where a piece stands
// At this height the shadow has shrunk to nothing; see follow.
constexpr double NO_SHADOW_HEIGHT = 120;

// A target, in tiles.
constexpr double FALL = 0.3;
constexpr double FALL_TIME = 0.3;
constexpr double HIGHEST_NIB = 10.85;  // any higher, and the names of the players hide it

}  // namespace

ShadowContainer::ShadowContainer(const Piece& piece) : refId_("shadow" + piece->id()) {}

std::string ShadowContainer::frame() const {
    // The usual frame serves when there is no current map, no row for it, or a row without a
    // shadow.
    const Map* const map = maps_->current();
    const MapSpriteData* const sprites = map ? mapSprites_->get(map->name) : nullptr;
    return sprites && !sprites->shadow.empty() ? sprites->shadow : "shadow-mountain";
}

void ShadowContainer::show(const Piece& piece, platform::Point point) {
    if (piece->isDead()) return hide();
    // The picture of a shadow is 150 wide, and its middle lies so far below its point.
    constexpr double USUAL_SIZE = 0.55, OWN_SIZE = 0.807, MIDDLE = 17;
    const ObjectPositioningData& row = positions_->get(piece);
    // A shadowScale of 0 means the row gives none. Otherwise the shadow grows with the piece:
    // shadowScale 1 and a scale of 1 give 0.807.
    size_ =
        row.shadowScale == 0 ? USUAL_SIZE : row.shadowScale * scales_->getScale(piece) * OWN_SIZE;
    const double aside = row.shadowX == ObjectPositioningData::NO_SHADOW_X ? 0 : row.shadowX;
    // Dividing by the size makes up for the scaling of the offset, so the middle of the shadow
    // lands at the feet whatever its size. With 0.55, 44 / 0.55 - 17 = 63, and (63 + 17) * 0.55 is
    // 44 again.
    const double below = FEET / size_ - MIDDLE + scales_->getScaleShadowOffsetY(piece);
    objects_->fromSpritesheet(SHEET, frame(), GameWorldLayers::SHADOWS, refId_, point,
                              {.offset = {aside, below}});
}

void ShadowContainer::follow(platform::Point point, double size, double height) {
    objects_->setPoint(refId_, point);
    // The higher the figure, the smaller its shadow: size_ 0.55, size 1 and height 60 give 0.55 *
    // (1 - 0.5) = 0.275. Heights have to stay below NO_SHADOW_HEIGHT for the scale to stay
    // positive.
    const double scale = size_ * size * (1 - height / NO_SHADOW_HEIGHT);
    objects_->setScale(refId_, scale, scale);
}

void ShadowContainer::setAlpha(double alpha) { objects_->setAlpha(refId_, alpha); }

void ShadowContainer::hide() { objects_->fadeAway(refId_, FADE); }

ReticuleContainer::ReticuleContainer(const Piece& piece)
    : ringId_("reticule" + piece->id()), nibId_("reticuleArrow" + piece->id()) {}

void ReticuleContainer::show(const Piece& piece) {
    constexpr ObjectOptions OPTIONS{.framesPerSecond = 30};
    if (piece->isDead()) return hide();
    const ObjectPositioningData& row = positions_->get(piece);
    platform::Point point = tiles_->getTilePoint(piece->tile());
    // Facing flips the sideways offset along with the figure.
    point.x += row.retOffsetX * facing_->get(piece);
    point.y += row.retOffsetY;
    // Nobody aims at their own people to harm them.
    const bool isFriend = piece->owner() == player_->id();
    objects_->fromSpritesheet(SHEET, isFriend ? "friend-reticule-small" : "target-reticule-small",
                              GameWorldLayers::SPINNERS, ringId_, point, OPTIONS);
    // The ring is stretched in width alone.
    objects_->setScale(ringId_, row.retScale, 1);
    objects_->fromSpritesheet(SHEET, "yellow-arrow", GameWorldLayers::TARGETTING, nibId_, point,
                              OPTIONS);
    tweener_->from(objects_->find(ringId_), FALL_TIME, {{OPACITY, 0.0}});
    const auto nib = objects_->find(nibId_);
    // Y grows downwards, so the larger value is the lower place: a nib at 10.2 is moved down to
    // 10.85. This has to come before the tween, which starts from a place relative to this one and
    // ends on it.
    nib->setPlace({nib->place().x, std::max(nib->place().y, HIGHEST_NIB)});
    // A nib resting at 12 starts at 11.7 and drops onto its place with a bounce.
    tweener_->from(nib, FALL_TIME, {{BOARD_Y, nib->place().y - FALL}},
                   {.ease = platform::Ease::BOUNCE_OUT});
}

void ReticuleContainer::hide() {
    objects_->remove(ringId_);
    objects_->remove(nibId_);
}

EffectDisplayContainer::EffectDisplayContainer(const Piece& piece) : refId_(piece->id()) {}

std::string EffectDisplayContainer::idOf(const std::string& effect) const {
    return refId_ + "combatEffect" + effect;
}

void EffectDisplayContainer::setEffects(std::vector<std::string> names) {
    for (const std::string& old : effects_) {
        // Fading must come before the list is replaced, since the old names are needed to build
        // the ids.
        if (std::ranges::find(names, old) == names.end()) objects_->fadeAway(idOf(old), FADE);
    }
    effects_ = std::move(names);
}

void EffectDisplayContainer::show(const GameObject& figure) {
    for (const std::string& effect : effects_) {
        const EffectSpriteData* const row = rows_->getData(effect);
        // Effects without a row draw nothing, and those already on the board are left alone, so
        // show can be called again after setEffects to add just the new ones.
        if (row && !objects_->isReady(idOf(effect))) show(idOf(effect), *row, figure);
    }
    follow(figure);
}

void EffectDisplayContainer::show(const std::string& id, const EffectSpriteData& row,
                                  const GameObject& figure) {
    // An effect behind the figure shares its layer; the order there comes from the small shift in
    // follow.
    const std::int32_t layer =
        row.behind ? GameWorldLayers::UNITS_AND_BUILDINGS : GameWorldLayers::AURAS;
    // A bone animation goes before a sheet when the row names one, and takes over the options of
    // the figure.
    if (row.boneAnimation.empty()) {
        objects_->fromSpritesheet(row.sheet, row.asset, layer, id, figure.point());
    } else {
        objects_->fromBoneAnimation(row.boneAnimation, "default", {}, layer, id, figure.point(),
                                    figure.options());
    }
}

void EffectDisplayContainer::follow(const GameObject& figure) {
    constexpr double BEHIND = 2;  // pixels
    const platform::Point point = figure.point();
    for (const std::string& effect : effects_) {
        const EffectSpriteData* const row = rows_->getData(effect);
        if (!row) continue;
        const std::string id = idOf(effect);
        objects_->setPoint(id, {point.x, point.y - (row->behind ? BEHIND : 0)});
        // Both scales come from the figure, so an effect is mirrored and resized with it.
        objects_->setScale(id, figure.scaleX() * row->scale, figure.scaleY() * row->scale);
    }
}

void EffectDisplayContainer::hide() {
    // The list itself stays, so a later show can draw the same effects again.
    for (const std::string& effect : effects_) objects_->remove(idOf(effect));
}

}  // namespace quill

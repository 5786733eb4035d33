#include "client/views/board/ShadowContainer.h"

#include "client/core/board/GameWorldLayers.h"
#include "client/core/board/ObjectView.h"
#include "client/core/looks/BaseObjectScaleStrategy.h"
#include "client/core/looks/MapSpritesRepository.h"
#include "client/core/looks/ObjectPositioningRepository.h"
#include "client/core/looks/PiecePositioning.h"
#include "rules/state/match/MapsModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(ShadowContainer)

namespace {

// The picture of a shadow is 150 wide, and its middle lies so far below its point.
constexpr double USUAL_SIZE = 0.55;
constexpr double OWN_SIZE = 0.807;  // of a row's scale
constexpr double MIDDLE = 17;
// From where a piece stands, design points.
constexpr double FEET = 44;
// Where a figure would throw none.
constexpr double HIGHEST = 120;
constexpr double FADE = 0.3;  // seconds

}  // namespace

ShadowContainer::ShadowContainer(const Piece& piece) : refId_("shadow" + piece->id()) {}

std::string ShadowContainer::frame() const {
    const Map* const map = maps_->current();
    const MapSpriteData* const sprites = map ? mapSprites_->get(map->name) : nullptr;
    return sprites && !sprites->shadow.empty() ? sprites->shadow : "shadow-mountain";
}

void ShadowContainer::show(const Piece& piece, platform::Point point) {
    if (piece->isDead()) return hide();
    const ObjectPositioningData& row = positions_->get(piece);
    size_ =
        row.shadowScale == 0 ? USUAL_SIZE : row.shadowScale * scales_->getScale(piece) * OWN_SIZE;
    const double aside = row.shadowX == ObjectPositioningData::NO_SHADOW_X ? 0 : row.shadowX;
    const double below = FEET / size_ - MIDDLE + scales_->getScaleShadowOffsetY(piece);
    objects_->fromSpritesheet("ui-ingame-packed", frame(), GameWorldLayers::SHADOWS, refId_, point,
                              {.offset = {aside, below}});
}

void ShadowContainer::follow(platform::Point point, double size, double height) {
    objects_->setPoint(refId_, point);
    const double scale = size_ * size * (1 - height / HIGHEST);
    objects_->setScale(refId_, scale, scale);
}

void ShadowContainer::setAlpha(double alpha) { objects_->setAlpha(refId_, alpha); }

void ShadowContainer::hide() { objects_->fadeAway(refId_, FADE); }

}  // namespace quill

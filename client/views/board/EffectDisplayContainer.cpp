/*
 * Draws the effects of one piece as objects in the shared ObjectView. setEffects() only stores the
 * names and fades out what has ended; show() then draws what is missing, and follow() keeps it at
 * the place and size of the figure.
 */
#include "client/views/board/EffectDisplayContainer.h"

#include <algorithm>
#include <utility>

#include "client/core/board/GameWorldLayers.h"
#include "client/core/board/ObjectView.h"
#include "client/core/looks/EffectSpriteRepository.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(EffectDisplayContainer)

namespace {

constexpr double BEHIND = 2;  // pixels
constexpr double FADE = 0.3;  // seconds

}  // namespace

EffectDisplayContainer::EffectDisplayContainer(const Piece& piece) : refId_(piece->id()) {}

// The piece's id is part of the name, so two pieces with the same effect don't share one object:
// piece "7" with "fire" gives "7combatEffectfire".
std::string EffectDisplayContainer::idOf(const std::string& effect) const {
    return refId_ + "combatEffect" + effect;
}

void EffectDisplayContainer::setEffects(std::vector<std::string> names) {
    // Must run before effects_ is replaced, as the old names are known only here.
    for (const std::string& old : effects_) {
        if (std::ranges::find(names, old) == names.end()) objects_->fadeAway(idOf(old), FADE);
    }
    effects_ = std::move(names);
}

void EffectDisplayContainer::show(const GameObject& figure) {
    for (const std::string& effect : effects_) {
        const EffectSpriteData* const row = rows_->getData(effect);
        // What is already drawn isn't started again, and an effect without a row draws nothing.
        if (row && !objects_->isReady(idOf(effect))) show(idOf(effect), *row, figure);
    }
    follow(figure);
}

void EffectDisplayContainer::show(const std::string& id, const EffectSpriteData& row,
                                  const GameObject& figure) {
    const std::int32_t layer =
        row.behind ? GameWorldLayers::UNITS_AND_BUILDINGS : GameWorldLayers::AURAS;
    if (row.boneAnimation.empty()) {
        objects_->fromSpritesheet(row.sheet, row.asset, layer, id, figure.point());
    } else {
        objects_->fromBoneAnimation(row.boneAnimation, "default", {}, layer, id, figure.point(),
                                    figure.options());
    }
}

void EffectDisplayContainer::follow(const GameObject& figure) {
    const platform::Point point = figure.point();
    for (const std::string& effect : effects_) {
        const EffectSpriteData* const row = rows_->getData(effect);
        if (!row) continue;
        const std::string id = idOf(effect);
        objects_->setPoint(id, {point.x, point.y - (row->behind ? BEHIND : 0)});
        // Multiplied with the figure's own scale, so a mirrored figure at -1 and a row at 0.5 give
        // -0.5.
        objects_->setScale(id, figure.scaleX() * row->scale, figure.scaleY() * row->scale);
    }
}

void EffectDisplayContainer::hide() {
    // The names are kept, so a later show() draws the effects again.
    for (const std::string& effect : effects_) objects_->remove(idOf(effect));
}

}  // namespace quill

#include "client/core/looks/BaseObjectScaleStrategy.h"

#include "rules/state/match/CombatObjectModel.h"
#include "rules/state/pieces/ICombatObject.h"

namespace quill {

INJECTABLE(BaseObjectScaleStrategy)

namespace {

constexpr double GLOBAL_SCALE = 1.15;

}  // namespace

double BaseObjectScaleStrategy::getScale(const Piece& piece) const {
    const ICombatObject* definition = definitions_->getFromInstance(piece);
    return GLOBAL_SCALE * (definition ? definition->spriteScale : 1);
}

double BaseObjectScaleStrategy::getScaleOffsetY(const Piece& piece) const {
    const ICombatObject* definition = definitions_->getFromInstance(piece);
    return definition ? definition->spriteScaleOffset : 0;
}

double BaseObjectScaleStrategy::getScaleShadowOffsetY(const Piece& piece) const {
    const ICombatObject* definition = definitions_->getFromInstance(piece);
    return definition ? definition->spriteScaleShadowOffset : 0;
}

}  // namespace quill

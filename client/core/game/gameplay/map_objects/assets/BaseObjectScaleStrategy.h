#pragma once

#include "core/game/gameplay/map_objects/Piece.h"
#include "framework/injector/Inject.h"

namespace client {

class CombatObjectModel;

/// How large a piece is drawn when it is not selected.
class BaseObjectScaleStrategy {
public:
    double getScale(const Piece& piece) const;
    // How much lower the figure and its shadow lie than usual, in pixels of their pictures.
    double getScaleOffsetY(const Piece& piece) const;
    double getScaleShadowOffsetY(const Piece& piece) const;

private:
    Inject<CombatObjectModel> definitions_;
};

}  // namespace client

#pragma once

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class MatchContent;

/// How large a piece is drawn when it is not selected.
class BaseObjectScaleStrategy {
public:
    double getScale(const Piece& piece) const;
    // How much lower the figure and its shadow lie than usual, in pixels of their pictures.
    double getScaleOffsetY(const Piece& piece) const;
    double getScaleShadowOffsetY(const Piece& piece) const;

private:
    Inject<MatchContent> content_;
};

}  // namespace quill
